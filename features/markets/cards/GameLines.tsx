/*
 * Shows a game as a grid with a line for each team and a column for each main market. Three states
 * are told apart: with at least one market the real cells show, without one the columns are
 * skeletons while prices are pending, and otherwise GameTeams takes over without columns. Each
 * cell gets the press handler of its own column and the holding stored under its hash.
 */
import type { SportsEvent } from '@quorvex/api'
import type { ContestHoldings } from '@quorvex/features/portfolio'
import { radius, Skeleton, VStack } from '@quorvex/ui'
import { View } from 'react-native'
import type { BoardCell } from '../board/cells'
import type { GameView } from '../board/gameView'
import type { ScheduleStatus } from '../schedule/eventStatus'
import { GameTeams } from './GameTeams'
import { PriceCell, priceCellShape } from './PriceCell'
import { ColumnLabels, PriceRow } from './PriceRow'
import { useSelectCell } from './selection'
import { TeamName, teamsOf } from './TeamName'

export type GamePricesProps = {
  event: SportsEvent
  /**
   * Undefined is allowed, for example before prices arrive. The lookups below then find no market.
   */
  game: GameView | undefined
  /** The prices are still on their way. */
  pending: boolean
  status: ScheduleStatus
  holdings: ContestHoldings['byHash']
}

/**
 * The order sets the columns from left to right. It has to match the labels passed to
 * ColumnLabels, which are written out separately.
 */
const MARKETS = ['spread', 'moneyline', 'total'] as const

/** The main markets side by side, a line for each team. */
export function GameLines({ event, game, pending, status, holdings }: GamePricesProps) {
  const selectCell = useSelectCell()
  // Read here, for the handlers to stay the same while prices change: a cell with a new one redraws.
  const contestTitle = game?.contestTitle ?? ''
  const scheduledAt = event.scheduled_datetime
  // Called once for each column, so that the selection learns which market the cell came from.
  const selectIn = (marketDescription: string) => (cell: BoardCell) =>
    selectCell(cell, { marketDescription, contestTitle, scheduledAt })
  const onPress = {
    spread: selectIn('Spread'),
    moneyline: selectIn('Moneyline'),
    total: selectIn('Total'),
  }

  // One market is enough. With only a moneyline, the other two columns get a PriceCell without a
  // cell, not a skeleton, even while prices are pending.
  const hasMarkets = MARKETS.some(market => game?.[market])
  if (!hasMarkets && !pending) return <GameTeams event={event} status={status} />

  const cellIn = (market: (typeof MARKETS)[number], side: 'a' | 'b') => {
    const cell = game?.[market]?.[side]
    return (
      <PriceCell
        key={market}
        cell={cell}
        onPress={onPress[market]}
        holding={cell && holdings[cell.orderContextHash]}
      />
    )
  }
  // teamsOf returns the away team first, so place 0 takes side "a" and the home team side "b".
  // Reversing either order would put prices beside the wrong team.
  return (
    <VStack style={{ gap: 6 }}>
      <ColumnLabels labels={['Spread', 'Moneyline', 'Total']} />
      {teamsOf(event, status).map((team, place) => (
        <PriceRow
          key={team.fallback}
          cells={MARKETS.map(market =>
            hasMarkets ? (
              cellIn(market, place === 0 ? 'a' : 'b')
            ) : (
              <PriceCellSkeleton key={market} />
            ),
          )}
        >
          <TeamName {...team} />
        </PriceRow>
      ))}
    </VStack>
  )
}

/**
 * Borrows the shape of the real cell, so that the line keeps its layout when prices replace the
 * skeletons.
 */
function PriceCellSkeleton() {
  return (
    <View style={priceCellShape}>
      <Skeleton.Box width={44} height={16} radius={radius.xs} />
    </View>
  )
}
