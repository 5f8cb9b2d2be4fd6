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

/** To follow what a sale has brought: its gain is held for as long as the game may end in a draw. */
export function heldText(cents: number, market_type: MarketType): string {
  return cents > 0
    ? `, ${moneyText(cents, market_type)} of it when the game settles, unless it’s a push`
    : ''
}

export function centsText(price: number): string {
  return `${price}¢`
}

export function contractsText(units: number): string {
  const contracts = Math.round(units) / 100
  return `${contracts} ${contracts === 1 ? 'contract' : 'contracts'}`
}
