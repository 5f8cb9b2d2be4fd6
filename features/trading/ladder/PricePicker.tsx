import type { OrderContextHash } from '@quorvex/api'
import { oppositePrice } from '@quorvex/exchange/money'
import { useOddsFormat } from '@quorvex/exchange/odds'
import { oppositeContextHash } from '@quorvex/exchange/outcomes'
import { RetryRow, useAfterInteractions } from '@quorvex/frame'
import { radius, Skeleton, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { useEffect, useRef } from 'react'
import { ScrollView, View } from 'react-native'
import { LadderHeader } from './LadderHeader'
import {
  BOTTOM_PADDING,
  LadderRows,
  ROW_HEIGHT,
  ROWS_ABOVE_MARKER,
  TOP_PADDING,
} from './LadderRows'
import { type Rung, stackBooks } from './rungs'
import { useRungs } from './useRungs'

/** On a phone, this leaves room for the price at which the order would rest. */
const HEIGHT = 152
/** The title that stays in view must not cover a marker's label at the first row. */
const SPACE_ABOVE_LABEL = TOP_PADDING - BOTTOM_PADDING

type PricePickerProps = {
  /** The outcome that the player buys. */
  hash: OrderContextHash
  title: string
  /** The limit price that the player is entering, or 0 if it isn't valid. */
  price: number
  onPick: (price: number) => void
}

/** The order book on the ticket of a limit order. Tapping a price there makes it the limit price. */
export function PricePicker({ hash, ...picker }: PricePickerProps) {
  // The order books load once the app is idle, so that the ticket opens fast.
  const isIdle = useAfterInteractions()
  const otherHash = oppositeContextHash(hash)
  const own = useRungs(isIdle ? hash : undefined)
  const other = useRungs(isIdle ? otherHash : undefined)
  const failed = [own, other].filter(({ hasFailed }) => hasFailed)
  const retry = () => {
    for (const { refetch } of failed) void refetch()
  }
  return (
    <VStack gap="sm">
      <LadderHeader />
      {failed.length > 0 ? (
        <RetryRow message="Couldn't load the order book." onRetry={retry} />
      ) : own.rungs && (other.rungs || !otherHash) ? (
        <StackedBooks key={hash} {...picker} own={own.rungs} other={other.rungs} />
      ) : (
        <Skeleton.Box height={HEIGHT} />
      )}
    </VStack>
  )
}

type StackedBooksProps = Omit<PricePickerProps, 'hash'> & {
  own: Rung[]
  /** The offers on the opposite outcome, if there is one. */
  other: Rung[] | undefined
}

function StackedBooks({ own, other, title, price, onPick }: StackedBooksProps) {
  const { colors } = useTheme().theme
  const format = useOddsFormat()
  const scrollView = useRef<ScrollView>(null)
  const { upper, lower, focusedRow } = stackBooks(other ?? [], own, price)
  const lastPick = useRef<number>(undefined)
  const pick = (chosen: number) => {
    lastPick.current = chosen
    onPick(chosen)
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: offers change all the time, and the player may be reading others
  useEffect(() => {
    const isPicked = price === lastPick.current
    lastPick.current = undefined
    // A picked price is in view already. The rows stay in place, so that the player can pick another one.
    if (isPicked) return
    const rows = focusedRow - ROWS_ABOVE_MARKER
    scrollView.current?.scrollTo({ y: rows > 0 ? SPACE_ABOVE_LABEL + rows * ROW_HEIGHT : 0 })
  }, [price])

  const maxSize = Math.max(1, ...[...own, ...upper.rungs].map(({ size }) => size))
  // Tab stops only at the whole order book, which the arrow keys then scroll. Keyboard users type the price.
  const column = { maxSize, format, tabIndex: -1 } as const
  const otherTitle = 'Other side — your order rests here'
  const ownTitle = `${title} — you take`
  return (
    <ScrollView
      ref={scrollView}
      role="group"
      aria-label="Order book"
      tabIndex={0}
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      stickyHeaderIndices={[0, 2]}
      // Keeps the player's side in place on phones when an offer appears on the other one.
      maintainVisibleContentPosition={{ minIndexForVisible: 2 }}
      style={{
        height: HEIGHT,
        borderWidth: 1,
        borderColor: colors.border,
        borderRadius: radius.lg,
        backgroundColor: colors.surface,
      }}
      contentContainerStyle={{ paddingHorizontal: spacing.sm }}
    >
      {other && <ColumnTitle text={otherTitle} />}
      {other && (
        <LadderRows
          {...column}
          {...upper}
          side={{ title: otherTitle, align: 'left', role: 'other' }}
          onPick={rung => pick(oppositePrice(rung.price))}
        />
      )}
      <ColumnTitle text={ownTitle} />
      <LadderRows
        {...column}
        {...lower}
        side={{ title: ownTitle, align: 'left', role: 'own' }}
        onPick={rung => pick(rung.price)}
      />
    </ScrollView>
  )
}

/** Stays in view while the rows below it scroll. */
function ColumnTitle({ text }: { text: string }) {
  const { colors } = useTheme().theme
  return (
    <View style={{ paddingTop: spacing.sm, backgroundColor: colors.surface }}>
      <Text variant="caption" color="textSecondary">
        {text}
      </Text>
    </View>
  )
}
