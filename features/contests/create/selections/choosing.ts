import type { GetDefinition } from '@quorvex/exchange/games'
import type { ContractDraft } from './contracts'

/** What every part of the picker needs to show outcomes and to change the selection. */
export type Choosing = {
  /** The selected outcomes, by their keys. */
  chosen: Map<string, ContractDraft>
  getDef: GetDefinition
  onAdd: (drafts: ContractDraft[]) => void
  onRemove: (keys: string[]) => void
  /** A wager is played at the odds, a pick'em without them. */
  showOdds: boolean
}

export function chosenAmong(drafts: ContractDraft[], { chosen }: Choosing): number {
  return drafts.filter(({ order_context_hash }) => chosen.has(order_context_hash)).length
}

/** Adds all of them, or removes them when all are selected. */
export function toggleAll(drafts: ContractDraft[], choosing: Choosing) {
  if (chosenAmong(drafts, choosing) < drafts.length) choosing.onAdd(drafts)
  else choosing.onRemove(drafts.map(({ order_context_hash }) => order_context_hash))
}
