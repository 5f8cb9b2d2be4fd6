import type { Id, SportsEvent } from '@quorvex/api'
import { type BoardScope, useMarketBoard } from '@quorvex/exchange/board'
import type { GameHoldings } from '@quorvex/exchange/holdings'
import type { ScheduleStatus } from '@quorvex/exchange/schedule'
import { formatMoney, HStack, Icon, Skeleton, Text, useTheme } from '@quorvex/ui'
import { type ReactNode, useDeferredValue } from 'react'
import { BoardScopeContext, useGameView, usePriceStatus } from './boardPrices'
import { GameTeams } from './GameTeams'
import { useFollowedTraders } from './networkSummary'
import { GameLines } from './prices/GameLines'
import { SimpleOutcomes } from './prices/SimpleOutcomes'

type GamePricesProps = {
  event: SportsEvent
  status: ScheduleStatus
  holdings: GameHoldings['byHash']
  /** Whether the card is on the screen. If not, its prices are updated less often. */
  isVisible: boolean
}

/** The part of a game's card that changes with its prices. */
export function GamePrices({ event, status, holdings, isVisible }: GamePricesProps) {
  const { experience } = useTheme()
  // Deferred, so that a price update never delays a tap or scrolling.
  const prices = useDeferredValue(useGameView(event.event_id, isVisible))
  // A game that is over can't be traded, and is soon missing from the board of prices.
  const game = status.closed ? undefined : prices
  const priceStatus = useDeferredValue(usePriceStatus())
  const arePricesLoading = priceStatus === 'loading' && !status.closed
  const teams = { event, status }

  // The league's board doesn't include this game. Render it again with a board of its own.
  if (priceStatus === 'part' && !prices && !status.closed) {
    return (
      <SingleGameBoard eventId={event.event_id}>
        <GamePrices {...teams} holdings={holdings} isVisible={isVisible} />
      </SingleGameBoard>
    )
  }
  if (experience === 'simple') {
    if (!game?.moneyline && !arePricesLoading) return <GameTeams {...teams} />
    return <SimpleOutcomes {...teams} game={game} holdings={holdings} />
  }
  return (
    <>
      {arePricesLoading || game?.spread || game?.moneyline || game?.total ? (
        <GameLines {...teams} game={arePricesLoading ? undefined : game} holdings={holdings} />
      ) : (
        <GameTeams {...teams} />
      )}
      <Activity
        eventId={event.event_id}
        liquidity={arePricesLoading ? undefined : (game?.liquidity ?? 0)}
      />
    </>
  )
}

/** Loads the prices of a game that its league's board leaves out. */
function SingleGameBoard({ eventId, children }: { eventId: Id; children: ReactNode }) {
  const board: BoardScope = { contest_id: String(eventId), contest_type: 'team' }
  useMarketBoard(board)
  return <BoardScopeContext value={board}>{children}</BoardScopeContext>
}

type ActivityProps = {
  eventId: Id
  /** Undefined while it is loading. A skeleton then takes its space. */
  liquidity: number | undefined
}

/**
 * Shows how much can be traded, and how many followed players trade here. Both share a line, so that the
 * number of players, which loads last, doesn't change the layout.
 */
function Activity({ eventId, liquidity }: ActivityProps) {
  const followed = useFollowedTraders(`team:${eventId}`)
  const hasLiquidity = liquidity === undefined || liquidity >= 1
  if (!hasLiquidity && followed === 0) return null
  return (
    <HStack gap="sm" justify="space-between" style={{ flexWrap: 'wrap', rowGap: 0 }}>
      {liquidity === undefined && <Skeleton.Text variant="caption" width="45%" />}
      {liquidity !== undefined && hasLiquidity && (
        <Text variant="caption" color="textSecondary">
          {formatMoney(Math.round(liquidity), { compact: true, hideZeroCents: true })} available to
          trade
        </Text>
      )}
      {followed > 0 && (
        <HStack gap="xs">
          <Icon name="users" size={14} color="link" />
          <Text variant="caption" color="link">{`${followed} you follow`}</Text>
        </HStack>
      )}
    </HStack>
  )
}
