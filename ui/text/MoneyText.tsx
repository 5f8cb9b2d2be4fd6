/*
 * Shows a formatted amount, for USD as a single text and for other currencies as a small currency
 * code before the figure. Amounts under half a cent become 0 before the colour and the text are
 * derived from them, so the two agree.
 */
import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native'
import type { ColorRole } from '../theme/themes'
import { typography } from '../theme/tokens'
import { formatMoney, type MoneyOptions } from './formatMoney'
import { Text } from './Text'

type MoneyTextProps = MoneyOptions & {
  /**
   * A missing amount is shown as 0.
   */
  amount?: number
  size?: keyof typeof MARK_SIZES
  /** "auto" gives gains and losses different colours. */
  tone?: 'neutral' | 'auto' | 'positive' | 'negative' | 'secondary' | 'inverse'
  align?: TextStyle['textAlign']
  style?: StyleProp<ViewStyle & TextStyle>
  testID?: string
}

/**
 * Font sizes of the currency code for each size of the figure. The keys also define which sizes a
 * caller may pass.
 */
const MARK_SIZES = { numSm: 10, num: 11, numLg: 15 }

/** Half a cent. Smaller amounts are shown as $0.00. */
const MIN_SHOWN = 0.005

const TONE_COLORS = {
  neutral: 'text',
  positive: 'positive',
  negative: 'negative',
  secondary: 'textSecondary',
  inverse: 'textInverse',
} as const satisfies Record<string, ColorRole>

export function MoneyText({
  amount: exact = 0,
  currency = 'USD',
  size = 'num',
  tone = 'neutral',
  align,
  style,
  testID,
  ...format
}: MoneyTextProps) {
  // An amount that is shown as $0.00 gets no sign, and not the colour of a gain or loss.
  const amount = Math.abs(exact) < MIN_SHOWN ? 0 : exact
  // Uses the adjusted amount: -0.004 has become 0 and gets the neutral colour, while -0.01 is a
  // loss.
  const color = tone === 'auto' ? colorOfResult(amount) : TONE_COLORS[tone]
  const figure = { variant: size, color, numberOfLines: 1, numeric: true } as const
  const text = formatMoney(amount, { currency, ...format })
  if (currency === 'USD') {
    return (
      <Text {...figure} align={align} style={style} testID={testID}>
        {text}
      </Text>
    )
  }
  // `style` and `testID` belong to the outer view here, so a test that looks up the id gets the
  // code and the figure together.
  return (
    <View
      testID={testID}
      style={[
        {
          flexDirection: 'row',
          alignItems: 'baseline',
          justifyContent: align === 'right' ? 'flex-end' : 'flex-start',
          gap: 2,
        },
        style,
      ]}
    >
      <Text
        color="textSecondary"
        style={{
          ...typography.label,
          fontSize: MARK_SIZES[size],
          lineHeight: MARK_SIZES[size] + 4,
          letterSpacing: 0.4,
        }}
      >
        {currency}
      </Text>
      <Text {...figure}>{text}</Text>
    </View>
  )
}

/**
 * Expects the adjusted amount. Given the exact -0.004, it would return the colour of a loss for a
 * figure that reads $0.00.
 */
function colorOfResult(amount: number): ColorRole {
  if (amount === 0) return 'text'
  return amount > 0 ? 'positive' : 'negative'
}
