/** What a stake returns at American odds, itself included. Whole cents, as the player was shown. */
export function returnsOf(stake: number, odds: number): number {
  const won = odds > 0 ? (stake * odds) / 100 : (stake * 100) / -odds
  return stake + Math.round(won)
}

/** The American odds of several outcomes that must all come true, from their prices in dollars. */
export function combinedOdds(prices: number[]): number {
  const decimal = prices.reduce((product, price) => product * (1 / price), 1)
  return decimal >= 2 ? Math.round((decimal - 1) * 100) : -Math.round(100 / (decimal - 1))
}
