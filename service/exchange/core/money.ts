import type { MarketType } from '../state'

/**
 * Converts cents to dollars, or hundredths of a contract to contracts. The exchange calculates in
 * hundredths, but the app gets dollars and contracts.
 */
export function fromHundredths(hundredths: number): number {
  return hundredths / 100
}

/** Formats an amount as "$12.50", or as "12.50 Z" for practice coins. */
export function formatMoney(cents: number, market_type: MarketType): string {
  const amount = (Math.abs(cents) / 100).toLocaleString('en-US', {
    minimumFractionDigits: 2,
    maximumFractionDigits: 2,
  })
  return market_type === 'FREE' ? `${amount} Z` : `$${amount}`
}

/**
 * Returns the end of a sentence about a sale's proceeds. It says how much is paid only at settlement,
 * because gains aren't paid if the game ends in a draw.
 */
export function heldSuffix(cents: number, market_type: MarketType): string {
  return cents > 0
    ? `, ${formatMoney(cents, market_type)} of it when the game settles, unless it’s a push`
    : ''
}

export function formatCents(price: number): string {
  return `${price}¢`
}

export function formatContracts(units: number): string {
  const contracts = Math.round(units) / 100
  return `${contracts} ${contracts === 1 ? 'contract' : 'contracts'}`
}
