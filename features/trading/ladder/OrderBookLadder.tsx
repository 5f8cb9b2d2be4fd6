/*
 * Loads the order books of two opposite outcomes and draws them side by side, with a retry row if
 * either fails and a skeleton until both have arrived. Both columns share one bar scale and one
 * expanded state, so they stay comparable. A tap on a row goes to `onPick` with that side's hash
 * and the dollars offered up to that price.
 */
import { useOddsFormat } from '@quorvex/exchange/odds'
import { useSlip } from '@quorvex/exchange/slip'
import { RetryRow } from '@quorvex/frame'
import { Button, Card, Divider, HStack, Skeleton, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { View } from 'react-native'
import { COLLAPSED_ROWS, LadderColumn } from './LadderColumn'
import { LadderHeader } from './LadderHeader'
import type { LadderSide } from './LadderRows'
import { markerOf, spreadOf } from './rungs'
import { useRungs } from './useRungs'

/**
 * The hash selects the order book and the draft price, and serves as the React key, so the two
 * sides need different ones.
 */
type Outcome = LadderSide & { hash: string }

type OrderBookLadderProps = {
  /** Two opposite outcomes, such as the two teams of a game. */
  sides: [Outcome, Outcome]
  /** Called with the tapped price and `amount`, the dollars offered up to that price. */
  onPick: (pick: { hash: string; price: number; amount: number }) => void
}

/** Shows the offers on two opposite outcomes, price by price. */
export function OrderBookLadder({ sides: [first, second], onPick }: OrderBookLadderProps) {
  const format = useOddsFormat()
  const drafts = useSlip(({ draftPrices }) => draftPrices)
  const [isExpanded, setIsExpanded] = useState(false)
  const firstBook = useRungs(first.hash)
  const secondBook = useRungs(second.hash)
  const books = [firstBook, secondBook]

  // Checked before the skeleton, so that one failed book offers a retry even while the other is
  // still loading. Retrying fetches both again.
  if (books.some(({ hasFailed }) => hasFailed)) {
    return (
      <RetryRow
        message="Couldn't load the order book."
        onRetry={() => {
          for (const { refetch } of books) void refetch()
        }}
      />
    )
  }
  // An empty list counts as loaded: that column then says that there are no offers.
  if (!firstBook.rungs || !secondBook.rungs) return <Skeleton.Box height={200} />

  // Each column also carries the opposite side, because its marker depends on the offers and draft
  // prices of both.
  const columns = [
    { side: first, rungs: firstBook.rungs, opposite: second, oppositeRungs: secondBook.rungs },
    { side: second, rungs: secondBook.rungs, opposite: first, oppositeRungs: firstBook.rungs },
  ]
  // The longer column decides: with 5 and 12 levels, the button offers to show all 12. At 7 or
  // fewer there is no button, since every row fits.
  const depth = Math.max(...columns.map(({ rungs }) => rungs.length))
  // If the largest level is $200, a $40 level gets a bar of 20% in either column. The 1 keeps the
  // divisor positive when both books are empty.
  const maxSize = Math.max(1, ...columns.flatMap(({ rungs }) => rungs.map(({ size }) => size)))
  const spread = spreadOf(firstBook.rungs, secondBook.rungs)

  return (
    <VStack>
      <LadderHeader />
      <Card padding="md" gap="xs">
        {/* Both titles share a row. If one wraps, the offers of both columns still start at the same height. */}
        <HStack align="flex-end">
          {columns.map(({ side }) => (
            <Text
              key={side.hash}
              variant="caption"
              color="textSecondary"
              align={side.align}
              style={{ flex: 1 }}
            >
              {side.title}
            </Text>
          ))}
        </HStack>
        <HStack align="flex-start">
          {columns.map(({ side, rungs, opposite, oppositeRungs }) => (
            <LadderColumn
              key={side.hash}
              side={side}
              rungs={rungs}
              marker={markerOf(rungs, oppositeRungs, {
                own: drafts[side.hash],
                other: drafts[opposite.hash],
              })}
              maxSize={maxSize}
              isExpanded={isExpanded}
              format={format}
              onPick={({ price, cumulative }) =>
                onPick({ hash: side.hash, price, amount: cumulative })
              }
            />
          ))}
        </HStack>
      </Card>
      {depth > COLLAPSED_ROWS && (
        <Button
          title={isExpanded ? 'Collapse' : `Show all ${depth} levels`}
          variant="ghost"
          fullWidth
          onPress={() => setIsExpanded(!isExpanded)}
        />
      )}
      {spread !== undefined && <Spread percent={spread} />}
    </VStack>
  )
}

function Spread({ percent }: { percent: number }) {
  return (
    <HStack>
      <View style={{ flex: 1 }}>
        <Divider />
      </View>
      <Text variant="caption" color="textSecondary">{`${percent}% spread`}</Text>
      <View style={{ flex: 1 }}>
        <Divider />
      </View>
    </HStack>
  )
}
