/** Two prices that are no further apart are the same: averages are seldom exact. */
const SAME = 0.0001

/** How a price that was paid compares with the one that the market closed at. */
export function closingValue(paid: number, closed: number) {
  const value = closed - paid
  const cents = Math.round(Math.abs(value) * 100)
  const text = `${value >= 0 ? '+' : '−'}${cents}¢`
  if (value > SAME) {
    return {
      text,
      color: 'positive',
      sentence: 'You traded ahead of the market — it closed better than your price.',
    } as const
  }
  if (value < -SAME) {
    return {
      text,
      color: 'negative',
      sentence: 'The market closed against your price.',
    } as const
  }
  return { text, color: 'textSecondary', sentence: 'You traded level with the close.' } as const
}
