import type { GetDefinition } from '@quorvex/exchange/games'
import type { ContestSelection } from './selections'

/** What all parts of the picker need to show outcomes and change the selection. */
export type PickerState = {
  /** The selected outcomes, by their keys. */
  chosen: Map<string, ContestSelection>
  getDef: GetDefinition
  onAdd: (selections: ContestSelection[]) => void
  onRemove: (keys: string[]) => void
  /** Wager contests use the odds, a pick'em doesn't. */
  showOdds: boolean
}

export function countSelected(selections: ContestSelection[], { chosen }: PickerState): number {
  return selections.filter(({ order_context_hash }) => chosen.has(order_context_hash)).length
}

/** Adds all of these selections, or removes them if all are already selected. */
export function toggleAll(selections: ContestSelection[], picker: PickerState) {
  if (countSelected(selections, picker) < selections.length) picker.onAdd(selections)
  else picker.onRemove(selections.map(({ order_context_hash }) => order_context_hash))
}
