import type { GetDefinition } from '@quorvex/exchange/games'
import type { ContestSelection } from './selections'

/** What every part of the picker needs to show outcomes and to change the selection. */
export type Choosing = {
  /** The selected outcomes, by their keys. */
  chosen: Map<string, ContestSelection>
  getDef: GetDefinition
  onAdd: (selections: ContestSelection[]) => void
  onRemove: (keys: string[]) => void
  /** A wager is played at the odds, a pick'em without them. */
  showOdds: boolean
}

export function chosenAmong(selections: ContestSelection[], { chosen }: Choosing): number {
  return selections.filter(({ order_context_hash }) => chosen.has(order_context_hash)).length
}

/** Adds all of them, or removes them when all are selected. */
export function toggleAll(selections: ContestSelection[], choosing: Choosing) {
  if (chosenAmong(selections, choosing) < selections.length) choosing.onAdd(selections)
  else choosing.onRemove(selections.map(({ order_context_hash }) => order_context_hash))
}
