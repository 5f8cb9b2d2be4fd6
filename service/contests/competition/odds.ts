/**
 * Returns what a stake pays at American odds, including the stake itself. Rounded to whole cents, like the
 * amount that the player was shown.
 */
export function payoutAtOdds(stake: number, odds: number): number {
  const won = odds > 0 ? (stake * odds) / 100 : (stake * 100) / -odds
  return stake + Math.round(won)
}

/** Returns the American odds of a parlay. `prices` are those of its legs, in dollars. */
export function combinedOdds(prices: number[]): number {
  const decimal = prices.reduce((product, price) => product * (1 / price), 1)
  return decimal >= 2 ? Math.round((decimal - 1) * 100) : -Math.round(100 / (decimal - 1))
}
