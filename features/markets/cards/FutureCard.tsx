/*
 * Builds a tournament's card from a single market of the contest. mainMarket picks that market
 * with the help of the market definitions, favouriteRows turns it into a few participants with a
 * yes and a no cell, and each pair becomes a CompetitorRow under the YES and NO labels. A pressed
 * cell goes to the selection together with texts about the contest. The last line tells what was
 * left out.
 */
import type { BoardContest } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import { formatWholeDollars } from '@quorvex/exchange/money'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { Badge, Card, formatDate, HStack, Text, VStack } from '@quorvex/ui'
import { CardHeader } from './CardHeader'
import { CompetitorRow } from './CompetitorRow'
import { favouriteRows, mainMarket } from './futureRows'
import { ColumnLabels } from './prices/PriceRow'
import { useSelectCell } from './selection'

/**
 * Used both to limit the rows and to count the hidden participants. The two must agree, or the
 * "more in the field" number is wrong.
 */
const MAX_ROWS = 3

/** A tournament with the favourites to win it. */
export function FutureCard({ contest }: { contest: BoardContest }) {
  const { contest_id, title = '', scheduled_datetime, liquidity = 0 } = contest
  const { markets = [], participants = [] } = contest
  const definitions = useMarketDefsMap()
  const selectCell = useSelectCell()
  const getDef = (marketId: string) => definitions.get(marketId)
  // Can be undefined, so the code below reads its description with "?." and the card still renders
  // its title and footer.
  const market = mainMarket(contest, getDef)

  // This fallback goes only to the selection. Without a description, the line under the title is
  // left out instead of saying "Winner".
  const marketDescription = market?.description || 'Winner'
  const onSelect = (cell: BoardCell) =>
    selectCell(cell, { marketDescription, contestTitle: title, scheduledAt: scheduled_datetime })

  return (
    <Card padding="md" gap="sm">
      <CardHeader contestId={String(contest_id)} contestType="tournament" label="View market">
        <Badge label="Future" />
        {scheduled_datetime && (
          <Text variant="caption" color="textSecondary" numberOfLines={1}>
            {formatDate(scheduled_datetime, 'dateYear')}
          </Text>
        )}
      </CardHeader>
      <VStack gap="none">
        <Text variant="bodyMedium" numberOfLines={2}>
          {title}
        </Text>
        {market?.description && (
          <Text variant="caption" color="textSecondary">
            {market.description}
          </Text>
        )}
      </VStack>
      <ColumnLabels labels={['YES', 'NO']} />
      {favouriteRows(contest, market, getDef, MAX_ROWS).map(({ participant, yes, no }) => (
        <CompetitorRow
          key={participant.id}
          competitor={participant}
          cells={[yes, no]}
          onSelect={onSelect}
        />
      ))}
      <HStack justify="space-between" gap="sm">
        <Text variant="caption" color="textSecondary" style={{ flexShrink: 1 }}>
          {describeHidden(participants.length, markets.length - 1)}
        </Text>
        {liquidity > 0 && (
          <Text variant="caption" color="textSecondary" style={{ flexShrink: 0 }}>
            {formatWholeDollars(liquidity)} available
          </Text>
        )}
      </HStack>
    </Card>
  )
}

/** Describes what the card leaves out: "+2 more in the field · +1 more market". */
export function describeHidden(participants: number, otherMarkets: number): string {
  // With 5 participants, 5 - 3 leaves "+2 more in the field". With 3 or fewer nothing is hidden,
  // so the text gives the whole number instead, such as "3 in the field".
  const hidden = participants - MAX_ROWS
  const field = hidden > 0 ? `+${hidden} more in the field` : `${participants} in the field`
  // The caller passes the number of markets minus one, which is -1 for a contest without markets.
  // That case ends here too.
  if (otherMarkets < 1) return field
  return `${field} · +${otherMarkets} more ${otherMarkets === 1 ? 'market' : 'markets'}`
}
