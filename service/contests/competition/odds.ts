/** What a stake returns at American odds, itself included. Whole cents, as the player was shown. */
export function returnsOf(stake: number, odds: number): number {
  const won = odds > 0 ? (stake * odds) / 100 : (stake * 100) / -odds
  return stake + Math.round(won)
}

/** The American odds of several outcomes that must all come true, from their prices in dollars. */
export function combinedOdds(prices: number[]): number {
  const decimal = prices.reduce((product, price) => product / price, 1)
  return Math.round(decimal >= 2 ? (decimal - 1) * 100 : -100 / (decimal - 1))
}

/** What a dollar at these odds returns. */
export function decimalOdds(odds: number): number {
  return odds > 0 ? 1 + odds / 100 : 1 + 100 / -odds
}
