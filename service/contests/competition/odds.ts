/** What a stake returns at American odds, itself included. Whole cents, as the player was shown. */
export function returnsOf(stake: number, odds: number): number {
  const won = odds > 0 ? (stake * odds) / 100 : (stake * 100) / -odds
  return stake + Math.round(won)
}

/**
 * The American odds of several outcomes that must all come true, from their prices in dollars. Halves are
 * rounded as players see them: one point less would count as a price that got worse.
 */
export function combinedOdds(prices: number[]): number {
  return americanOf(prices.reduce((product, price) => product * (1 / price), 1))
}

/** The American odds at which a dollar returns so much. */
export function americanOf(decimal: number): number {
  return decimal >= 2 ? Math.round((decimal - 1) * 100) : -Math.round(100 / (decimal - 1))
}

/** What a dollar at these odds returns. */
export function decimalOdds(odds: number): number {
  return odds > 0 ? 1 + odds / 100 : 1 + 100 / -odds
}
