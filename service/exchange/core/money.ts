import type { MarketType } from '../state'

/** The exchange counts cents and hundredths of a contract; the app reads dollars and contracts. */
export function whole(hundredths: number): number {
  return hundredths / 100
}

/** "$12.50", or "12.50 Z" in practice. */
export function moneyText(cents: number, market_type: MarketType): string {
  const amount = (Math.abs(cents) / 100).toLocaleString('en-US', {
    minimumFractionDigits: 2,
    maximumFractionDigits: 2,
  })
  return market_type === 'FREE' ? `${amount} Z` : `$${amount}`
}

export function centsText(price: number): string {
  return `${price}¢`
}

export function contractsText(units: number): string {
  const contracts = Math.round(units) / 100
  return `${contracts} ${contracts === 1 ? 'contract' : 'contracts'}`
}
