/*
 * Loads the trades of one outcome and shows them under a header with an activity summary. The body
 * is a placeholder while loading, an error card with a retry, the chart with its legend, or a note
 * that nothing has traded. The header is drawn in all of these states.
 */
import type { OrderContextHash, TradeHistory } from '@quorvex/api'
import { formatWholeDollars } from '@quorvex/exchange/money'
import { LoadingErrorCard } from '@quorvex/frame'
import { Card, SectionHeader, Skeleton, spacing, Text, VStack } from '@quorvex/ui'
import { usePriceHistory } from './queries'
import { showsTotals, TradedPrices } from './TradedPrices'

type PriceHistoryProps = {
  orderContextHash?: OrderContextHash
  title?: string
  oppositeTitle?: string
}

/** The prices at which an outcome has traded, with the corresponding prices of the opposite outcome. */
export function PriceHistory({ orderContextHash, title, oppositeTitle }: PriceHistoryProps) {
  const history = usePriceHistory(orderContextHash)
  // Until there is data, the empty summary counts as zero trades, which leaves the header text
  // blank.
  const { summary = {}, points = [] } = history.data ?? {}
  // Taking the first trade apart proves to TypeScript that the list isn't empty, as `TradedPrices`
  // requires.
  const [first, ...later] = points
  return (
    <VStack gap="sm" style={{ marginTop: spacing.sm }}>
      <SectionHeader
        title="PRICE HISTORY"
        right={
          <Text variant="caption" color="textSecondary">
            {activityText(summary)}
          </Text>
        }
      />
      {history.isLoading ? (
        <Skeleton.Box height={172} />
      ) : history.isLoadingError ? (
        <LoadingErrorCard message="Couldn't load the price history." onRetry={history.refetch} />
      ) : first ? (
        <TradedPrices
          summary={summary}
          trades={[first, ...later]}
          title={title || 'Side A'}
          oppositeTitle={oppositeTitle || 'Side B'}
        />
      ) : (
        <Card padding="md">
          <Text color="textSecondary">
            Nothing has traded here yet. The first fill sets the price.
          </Text>
        </Card>
      )}
    </VStack>
  )
}

/** Returns a summary such as "12 trades · $340 traded". */
function activityText(summary: NonNullable<TradeHistory['summary']>): string {
  const { trades = 0, volume = 0 } = summary
  if (trades === 0) return ''
  const count = `${trades} ${trades === 1 ? 'trade' : 'trades'}`
  // With a volume of 40, 12 trades give just "12 trades".
  return showsTotals(summary) ? `${count} · ${formatWholeDollars(volume)} traded` : count
}
