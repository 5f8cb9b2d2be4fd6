import type { SportsEvent } from '@quorvex/api'
import type { ContestHoldings } from '@quorvex/exchange/holdings'
import type { ScheduleStatus } from '@quorvex/exchange/schedule'
import { formatMoney, Text, useTheme } from '@quorvex/ui'
import { useDeferredValue } from 'react'
import { useGameView, usePricesKnown } from './cardBoard'
import { GameTeams } from './GameTeams'
import { NetworkBadge } from './networkSummary'
import { GameLines } from './prices/GameLines'
import { SimpleOutcomes } from './prices/SimpleOutcomes'

type GamePricesProps = {
  event: SportsEvent
  status: ScheduleStatus
  holdings: ContestHoldings['byHash']
  /** A list holds more cards than are on the screen: the prices of the others rest. */
  isSeen: boolean
}

/** The part of a game's card that moves with its prices. */
export function GamePrices({ event, status, holdings, isSeen }: GamePricesProps) {
  const { experience } = useTheme()
  // Drawn when there is time: a push may not hold up a tap, or a finger that scrolls.
  const prices = useDeferredValue(useGameView(event.event_id, isSeen))
  // What is over can't be traded, and soon leaves the board of prices.
  const game = status.closed ? undefined : prices
  const areAwaited = useDeferredValue(usePricesKnown()) === 'awaited' && !status.closed
  const teams = { event, status }

  if (experience === 'simple') {
    if (!game?.moneyline && !areAwaited) return <GameTeams {...teams} />
    return <SimpleOutcomes {...teams} game={game} holdings={holdings} />
  }
  return (
    <>
      {areAwaited || game?.spread || game?.moneyline || game?.total ? (
        <GameLines {...teams} game={areAwaited ? undefined : game} holdings={holdings} />
      ) : (
        <GameTeams {...teams} />
      )}
      <LiquidityTag liquidity={game?.liquidity ?? 0} />
      <NetworkBadge anchorKey={`team:${event.event_id}`} />
    </>
  )
}

function LiquidityTag({ liquidity }: { liquidity: number }) {
  if (liquidity < 1) return null
  const dollars = formatMoney(Math.round(liquidity), { compact: true, hideZeroCents: true })
  return (
    <Text variant="caption" color="textSecondary">
      {dollars} available to trade
    </Text>
  )
}
