import type { BoardCell } from '@quorvex/exchange/games'
import type { SlipSelection } from '@quorvex/exchange/slip'

/** Why a price cell is disabled. */
export type TapBlocker = 'practice' | 'slip'

type Offer = Pick<BoardCell, 'liquid' | 'available'>

/** Practice orders are always market orders, so they need an offer to take. */
export function isBlockedForPractice(cell: Offer, isPractice: boolean): boolean {
  return isPractice && !hasOffer(cell)
}

/**
 * Returns why a price cell is disabled. While the slip contains an outcome, the player can only press cells
 * that could join it in a parlay.
 */
export function tapBlocker(
  cell: BoardCell,
  selections: SlipSelection[],
  isPractice: boolean,
): TapBlocker | undefined {
  if (isBlockedForPractice(cell, isPractice)) return 'practice'
  if (selections.length === 0 || isSelected(cell, selections)) return undefined
  return [cell, ...selections].every(hasOffer) ? undefined : 'slip'
}

/** Whether the cell's outcome is in the slip to be bought. */
export function isSelected({ orderContextHash }: BoardCell, selections: SlipSelection[]): boolean {
  return selections.some(
    ({ order_context_hash, action }) =>
      order_context_hash === orderContextHash && action !== 'sell',
  )
}

function hasOffer({ liquid, available }: Offer): boolean {
  return liquid && available > 0
}
