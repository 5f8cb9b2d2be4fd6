/** American odds are whole numbers: what $100 win, or below zero what must be staked to win $100. */
export function americanOdds(price: number): number {
  return Math.round(price >= 0.5 ? (-100 * price) / (1 - price) : (100 * (1 - price)) / price)
}

/** What a contract costs at these odds, as a part of a dollar. */
export function priceAt(odds: number): number {
  return odds > 0 ? 100 / (100 + odds) : -odds / (100 - odds)
}
