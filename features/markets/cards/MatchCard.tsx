import type { BoardContest } from '@quorvex/api'
import { type BoardCell, boardMarketOutcomes } from '@quorvex/exchange/games'
import { formatWholeDollars } from '@quorvex/exchange/money'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { Badge, Card, DateText, Text } from '@quorvex/ui'
import { CardHeader } from './CardHeader'
import { CompetitorRow } from './CompetitorRow'
import { useSelectCell } from './selection'

/** A match between two competitors, with a price on each. */
export function MatchCard({ contest }: { contest: BoardContest }) {
  const { contest_id, scheduled_datetime, liquidity = 0, participants = [], markets } = contest
  const definitions = useMarketDefsMap()
  const selectCell = useSelectCell()
  const market = markets?.[0]
  const cells = market ? boardMarketOutcomes(contest, market, id => definitions.get(id)) : []

  // The handler depends on these texts and not on the whole contest, which changes with every price. So it
  // stays the same, and only the cells with a new price re-render.
  const marketDescription = market?.description || 'Winner'
  const contestTitle = contest.title ?? ''
  const onSelect = (cell: BoardCell) =>
    selectCell(cell, { marketDescription, contestTitle, scheduledAt: scheduled_datetime })

  return (
    <Card padding="md" gap="sm">
      <CardHeader contestId={String(contest_id)} contestType="match" label="View match">
        <Badge label="Match" />
        {scheduled_datetime && <DateText value={scheduled_datetime} numberOfLines={1} />}
      </CardHeader>
      {['away', 'home'].map((side, index) => (
        <CompetitorRow
          key={side}
          competitor={participants[index]}
          cells={[cells.find(cell => cell.side === side)]}
          onSelect={onSelect}
        />
      ))}
      {liquidity > 0 && (
        <Text variant="caption" color="textSecondary">
          {formatWholeDollars(liquidity)} available to trade
        </Text>
      )}
    </Card>
  )
}
