import type { SportsEvent } from '@quorvex/api'
import type { BoardCell, GameView } from '@quorvex/exchange/games'
import type { GameHoldings } from '@quorvex/exchange/holdings'
import type { ScheduleStatus } from '@quorvex/exchange/schedule'
import { VStack } from '@quorvex/ui'
import { useSelectCell } from '../selection'
import { TeamName, teamsOf } from '../TeamName'
import { ColumnLabels, PriceRow } from './PriceRow'

export type PricedGameProps = {
  event: SportsEvent
  status: ScheduleStatus
  /** Undefined while the prices are loading. Skeletons then take their space. */
  game: GameView | undefined
  holdings: GameHoldings['byHash']
}

const MARKETS = ['spread', 'moneyline', 'total'] as const

/** The main markets of a game in columns, with a row for each team. */
export function GameLines({ event, status, game, holdings }: PricedGameProps) {
  const selectCell = useSelectCell()
  // The handlers depend on these texts and not on the whole game, which changes with every price. So they
  // stay the same, and only the cells with a new price re-render.
  const { contestTitle = '' } = game ?? {}
  const scheduledAt = event.scheduled_datetime
  const selectIn = (marketDescription: string) => (cell: BoardCell) =>
    selectCell(cell, { marketDescription, contestTitle, scheduledAt })
  const onPress = {
    spread: selectIn('Spread'),
    moneyline: selectIn('Moneyline'),
    total: selectIn('Total'),
  }
  const names = teamsOf(event, status).map(team => <TeamName key={team.fallback} {...team} />)
  const pricesOf = (side: 'a' | 'b') =>
    game &&
    MARKETS.map(market => {
      const cell = game[market]?.[side]
      return { cell, onPress: onPress[market], holding: cell && holdings[cell.orderContextHash] }
    })
  return (
    <VStack style={{ gap: 6 }}>
      <ColumnLabels labels={['Spread', 'Moneyline', 'Total']} />
      <PriceRow prices={pricesOf('a')}>{names[0]}</PriceRow>
      <PriceRow prices={pricesOf('b')}>{names[1]}</PriceRow>
    </VStack>
  )
}
