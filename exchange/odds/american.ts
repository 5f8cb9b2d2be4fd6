import { clampPrice } from '@quorvex/exchange/money'

export function formatAmerican(odds: number): string {
  return odds > 0 ? `+${odds}` : String(odds)
}

/** A price is a fraction of a dollar; American odds are whole numbers. */
export function priceToAmerican(price: number): number {
  const chance = clampPrice(price)
  // Dividing first would turn 32¢ into 212.49999999999994 instead of 212.5, which rounds down.
  return chance > 0.5
    ? -Math.round((100 * chance) / (1 - chance))
    : Math.round((100 * (1 - chance)) / chance)
}

export function americanToPrice(odds: number): number {
  if (odds === 0) return 0
  return odds > 0 ? 100 / (odds + 100) : -odds / (-odds + 100)
}
