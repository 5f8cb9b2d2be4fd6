import { roundToCents } from './cents'

/** Rounds to whole contracts. Less than one keeps two decimals, because 0.31 would show as 0 and 0.6 as 1. */
export function formatContractCount(contracts: number): string {
  const part = roundToCents(contracts)
  return part > 0 && part < 1 ? part.toFixed(2) : String(Math.round(contracts))
}

export function formatContracts(contracts: number): string {
  const count = formatContractCount(contracts)
  return `${count} ${count === '1' ? 'contract' : 'contracts'}`
}
