import { toCents } from './cents'

/** Whole contracts. Less than one is told to the hundredth: rounded, it would be none, or too many. */
export function contractCount(contracts: number): string {
  const part = toCents(contracts)
  return part > 0 && part < 1 ? part.toFixed(2) : String(Math.round(contracts))
}

export function contractsText(contracts: number): string {
  const count = contractCount(contracts)
  return `${count} ${count === '1' ? 'contract' : 'contracts'}`
}
