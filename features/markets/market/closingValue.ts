/** Smaller differences are rounding errors, because the price paid may be an average. */
const ROUNDING_ERROR = 0.0001

/** Compares the price that the player paid with the last price before the start. */
export function closingValue(paid: number, closed: number) {
  const value = closed - paid
  const cents = Math.round(Math.abs(value) * 100)
  const text = `${value >= 0 ? '+' : '−'}${cents}¢`
  if (value > ROUNDING_ERROR) {
    return {
      text,
      color: 'positive',
      sentence: 'You traded ahead of the market — it closed better than your price.',
    } as const
  }
  if (value < -ROUNDING_ERROR) {
    return {
      text,
      color: 'negative',
      sentence: 'The market closed against your price.',
    } as const
  }
  return { text, color: 'textSecondary', sentence: 'You traded level with the close.' } as const
}
