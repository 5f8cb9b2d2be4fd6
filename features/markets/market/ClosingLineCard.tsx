/*
 * Shows the closing price of an outcome, that of the opposite outcome if there is one, and how the
 * player's own price compares. Two closing line queries and the portfolio entry feed the card. The
 * first query decides what appears: an error card, nothing while there is no answer, a note that
 * the market never traded, or the prices. The comparison is added last, and just for a player with
 * a position.
 */
import type { ClosingLine, OrderContextHash } from '@quorvex/api'
import { MIN_POSITION, usePortfolioEntry } from '@quorvex/exchange/books'
import { formatOdds, OddsText, useOddsFormat } from '@quorvex/exchange/odds'
import { formatLine } from '@quorvex/exchange/outcomes'
import { LoadingErrorCard } from '@quorvex/frame'
import { Card, Divider, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { closingValue } from './closingValue'
import { useClosingLine } from './queries'

type ClosingLineCardProps = {
  orderContextHash: OrderContextHash
  oppositeHash?: OrderContextHash
  title?: string
  oppositeTitle?: string
}

/** The last prices before the contest started, compared with what the player paid. */
export function ClosingLineCard({
  orderContextHash,
  oppositeHash,
  title,
  oppositeTitle,
}: ClosingLineCardProps) {
  const { data: closing, isLoadingError, refetch } = useClosingLine(orderContextHash)
  // A hook can't be called conditionally, so this runs even without an opposite hash. Its errors
  // aren't shown: the second row is simply left out.
  const { data: oppositeClosing } = useClosingLine(oppositeHash)
  // Without a portfolio entry both values are 0. The position must exceed MIN_POSITION before the
  // price paid is compared.
  const { position = 0, position_price = 0 } = usePortfolioEntry(orderContextHash) ?? {}

  // This check comes before the one for undefined, because a failed first load has no data either.
  // In the other order the card would vanish and take the retry button with it.
  if (isLoadingError) {
    return <LoadingErrorCard message="Couldn't load the closing line." onRetry={refetch} />
  }
  // Undefined means that there is no answer yet, while null is an answer: the market has no
  // closing line. A loose check for a missing value would hide the note about that.
  if (closing === undefined) return null
  return (
    <Card padding="md" gap="md">
      <HStack justify="space-between" gap="sm">
        <Text variant="label" color="textSecondary" role="heading" aria-level={2}>
          CLOSING LINE
        </Text>
        {closing && (
          <Text variant="caption" color="textSecondary">
            Last trade before first pitch
          </Text>
        )}
      </HStack>
      {closing ? (
        <>
          <ClosingPrice title={title || 'This side'} closing={closing} />
          {oppositeClosing && (
            <ClosingPrice title={oppositeTitle || 'Other side'} closing={oppositeClosing} isOther />
          )}
        </>
      ) : (
        <Text color="textSecondary">
          This market never traded before the contest started, so it has no closing line.
        </Text>
      )}
      {closing && position > MIN_POSITION && (
        <>
          <Divider />
          <ClosingValue paid={position_price} closed={closing.price} />
        </>
      )}
    </Card>
  )
}

type ClosingPriceProps = { title: string; closing: ClosingLine; isOther?: boolean }

function ClosingPrice({ title, closing, isOther = false }: ClosingPriceProps) {
  // `var_1` is printed as the line under the title, with its sign. At 0 or when missing, no line
  // is printed.
  const { price, var_1 = 0 } = closing
  const color = isOther ? 'textSecondary' : 'text'
  return (
    <HStack justify="space-between">
      <VStack gap="none" flex={1}>
        <Text variant="bodyMedium" color={color} numberOfLines={2}>
          {title}
        </Text>
        {var_1 !== 0 && (
          <Text variant="numSm" color="textSecondary">
            {formatLine(var_1, true)}
          </Text>
        )}
      </VStack>
      <OddsText variant="numLg" color={color} price={price} />
    </HStack>
  )
}

/** Shows whether the player paid more or less than the last price before the start. */
function ClosingValue({ paid, closed }: { paid: number; closed: number }) {
  const format = useOddsFormat()
  // The calculation uses the raw prices, and the odds format affects just the caption. The text
  // has to begin with "+" for a gain, because the arrow's direction is read from it.
  const { text, color, sentence } = closingValue(paid, closed)
  return (
    <VStack gap="xs">
      <HStack justify="space-between">
        <VStack gap="none" flex={1}>
          <Text variant="bodyMedium">Your closing line value</Text>
          <Text variant="caption" color="textSecondary">
            You paid {formatOdds(paid, format)} · market closed {formatOdds(closed, format)}
          </Text>
        </VStack>
        <HStack gap="xs">
          <Icon
            name={text.startsWith('+') ? 'arrow-up-right' : 'arrow-down-right'}
            size={20}
            color={color}
          />
          <Text variant="numLg" color={color}>
            {text}
          </Text>
        </HStack>
      </HStack>
      <Text variant="caption" color="textSecondary">
        {sentence}
      </Text>
    </VStack>
  )
}
