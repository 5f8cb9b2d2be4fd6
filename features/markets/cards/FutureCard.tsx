import type { BoardContest, Tournament } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import { wholeDollars } from '@quorvex/exchange/money'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { Badge, Card, formatDate, HStack, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { CardHeader } from './CardHeader'
import { CompetitorOutline } from './CompetitorOutline'
import { CompetitorRow } from './CompetitorRow'
import { futureField, futureMarket } from './futureField'
import { ColumnLabels } from './prices/PriceRow'
import { useSelectCell } from './selection'

const SHOWN = 3

/** What the market that shows a tournament is called nearly everywhere. */
const USUAL_MARKET = 'Winner'

/** A tournament with the favourites to win it. */
export function FutureCard({ contest }: { contest: BoardContest }) {
  const { title = '', scheduled_datetime, markets = [], participants = [] } = contest
  const definitions = useMarketDefsMap()
  const selectCell = useSelectCell()
  const getDef = (marketId: string) => definitions.get(marketId)
  const market = futureMarket(contest, getDef)

  const marketDescription = market?.description || USUAL_MARKET
  const onSelect = (cell: BoardCell) =>
    selectCell(cell, { marketDescription, contestTitle: title, scheduledAt: scheduled_datetime })

  return (
    <FutureFrame
      tournament={contest}
      market={market?.description}
      rest={restOf(participants.length, markets.length - 1)}
    >
      {futureField(contest, market, getDef, SHOWN).map(({ participant, yes, no }) => (
        <CompetitorRow
          key={participant.id}
          competitor={participant}
          cells={[yes, no]}
          onSelect={onSelect}
        />
      ))}
    </FutureFrame>
  )
}

/** Keeps the height of a line, which an empty text would lose. */
const NO_REST = '\u00a0'

/** The same card while its prices are still to come: they will take no other room. */
export function AwaitedFutureCard({ tournament }: { tournament: Tournament }) {
  return (
    <FutureFrame tournament={tournament} market={USUAL_MARKET} rest={NO_REST}>
      {Array.from({ length: SHOWN }, (_, row) => (
        <CompetitorOutline key={row} columns={2} />
      ))}
    </FutureFrame>
  )
}

type FutureFrameProps = {
  tournament: Pick<BoardContest, 'contest_id' | 'title' | 'scheduled_datetime' | 'liquidity'>
  /** What the market is called. */
  market: string | undefined
  /** What the card leaves out. */
  rest: string
  children: ReactNode
}

function FutureFrame({ tournament, market, rest, children }: FutureFrameProps) {
  const { contest_id, title, scheduled_datetime, liquidity = 0 } = tournament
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
        {market && (
          <Text variant="caption" color="textSecondary">
            {market}
          </Text>
        )}
      </VStack>
      <ColumnLabels labels={['YES', 'NO']} />
      {children}
      <HStack justify="space-between" gap="sm">
        <Text variant="caption" color="textSecondary" style={{ flexShrink: 1 }}>
          {rest}
        </Text>
        {liquidity > 0 && (
          <Text variant="caption" color="textSecondary" style={{ flexShrink: 0 }}>
            {wholeDollars(liquidity)} available
          </Text>
        )}
      </HStack>
    </Card>
  )
}

/** What the card leaves out: "+2 more in the field · +1 more market". */
export function restOf(participants: number, otherMarkets: number): string {
  const hidden = participants - SHOWN
  const field = hidden > 0 ? `+${hidden} more in the field` : `${participants} in the field`
  if (otherMarkets < 1) return field
  return `${field} · +${otherMarkets} more ${otherMarkets === 1 ? 'market' : 'markets'}`
}
