import { boundPrice } from '@quorvex/exchange/money'

export function formatAmerican(odds: number): string {
  return odds > 0 ? `+${odds}` : String(odds)
}

/** A price is a fraction of a dollar; American odds are whole numbers. */
export function priceToAmerican(price: number): number {
  const chance = boundPrice(price)
  return chance > 0.5
    ? -Math.round((chance / (1 - chance)) * 100)
    : Math.round(((1 - chance) / chance) * 100)
}

export function americanToPrice(odds: number): number {
  if (odds === 0) return 0
  return odds > 0 ? 100 / (odds + 100) : -odds / (-odds + 100)
}
