import type { BoardCell } from '@quorvex/exchange/games'
import { type SlipSelection, useSlip } from '@quorvex/exchange/slip'

/** The contest and the market of a tapped outcome, as the slip shows them. */
export type SelectionContext = Pick<
  SlipSelection,
  'marketDescription' | 'contestTitle' | 'scheduledAt'
>

export function selectionOf(cell: BoardCell, context: SelectionContext): SlipSelection {
  const { orderContextHash, price, title, side, available, liquid, requiresLine, line } = cell
  return {
    ...context,
    order_context_hash: orderContextHash,
    price,
    title,
    side,
    available,
    liquid,
    requiresLine,
    line,
  }
}

/** Returns a function that adds a tapped outcome to the slip, or removes it again. */
export function useSelectCell() {
  const toggle = useSlip(slip => slip.toggle)
  return (cell: BoardCell, context: SelectionContext) => toggle(selectionOf(cell, context))
}
