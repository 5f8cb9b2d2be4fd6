/**
 * Splits an amount by weight without losing a cent: what is left after rounding down goes to
 * the parts that lost the most by it.
 */
export function splitCents(cents: number, weights: number[]): number[] {
  const total = weights.reduce((sum, weight) => sum + weight, 0)
  if (total <= 0) return weights.map(() => 0)
  const exact = weights.map(weight => (cents * weight) / total)
  const parts = exact.map(Math.floor)
  const order = exact
    .map((part, index) => ({ index, rest: part - Math.floor(part) }))
    .filter(({ index }) => (weights[index] ?? 0) > 0)
    .sort((a, b) => b.rest - a.rest)
  const left = cents - parts.reduce((sum, part) => sum + part, 0)
  for (let next = 0; next < left; next++) {
    const { index } = order[next % order.length] ?? { index: 0 }
    parts[index] = (parts[index] ?? 0) + 1
  }
  return parts
}
