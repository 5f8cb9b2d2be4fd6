import type { BoardCell } from '@quorvex/exchange/games'
import { radius, Text, useTheme, VStack } from '@quorvex/ui'
import { View } from 'react-native'

/** From this percentage on, the spread is shown in red instead of yellow. */
const WIDE_SPREAD = 4

/** Shows how much more than a dollar the two sides of a market cost together. */
export function ImpliedBar({ a, b }: { a: BoardCell; b: BoardCell }) {
  const { colors } = useTheme().theme
  if (a.price <= 0 || b.price <= 0) return null

  const { left, spread, right } = splitDollar(a.price, b.price)
  const tone = spread >= WIDE_SPREAD ? 'negative' : 'warning'
  const cents = ({ title, price }: BoardCell) => `${title} ${Math.round(price * 100)} cents`
  return (
    <VStack gap="xs" role="img" aria-label={`${cents(a)}, ${cents(b)}, ${spread} percent spread`}>
      <View style={{ flexDirection: 'row', gap: 3, height: 8 }}>
        <Segment share={left} color={colors.textTertiary} />
        {spread > 0 && <Segment share={spread} color={colors[tone]} />}
        <Segment share={right} color={colors.textTertiary} />
      </View>
      <Text variant="caption" color={tone} align="center">
        {spread}% spread
      </Text>
    </VStack>
  )
}

function Segment({ share, color }: { share: number; color: string }) {
  return (
    <View style={{ flex: share, minWidth: 6, borderRadius: radius.xs, backgroundColor: color }} />
  )
}

/**
 * Splits a dollar into three parts, in cents. Each side gets what the price of the other side leaves of the
 * dollar, and the rest is the spread.
 */
export function splitDollar(a: number, b: number) {
  const spread = Math.max(0, Math.round((a + b) * 100 - 100))
  const left = Math.max(0, Math.round(100 - b * 100))
  return { left, spread, right: Math.max(0, 100 - left - spread) }
}
