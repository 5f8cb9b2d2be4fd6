import type { BoardCell } from '@quorvex/exchange/games'
import { type SlipSelection, useSlip } from '@quorvex/exchange/slip'

/** Where an outcome was tapped: the slip tells it under these names. */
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

/** Puts a tapped outcome into the slip, or takes it out again. */
export function useSelectCell() {
  const toggle = useSlip(slip => slip.toggle)
  return (cell: BoardCell, context: SelectionContext) => toggle(selectionOf(cell, context))
}
