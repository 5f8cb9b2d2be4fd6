import type { BoardCell } from '@quorvex/exchange/games'
import { useSlip } from '@quorvex/exchange/slip'
import { OrderBookLadder } from '@quorvex/features/trading'
import { isSelected } from '../cards/prices/tapRules'
import { type SelectionContext, selectionOf } from '../cards/selection'

type OrderBookProps = {
  /** Two opposite outcomes. */
  outcomes: [BoardCell, BoardCell]
  context: SelectionContext
  /** The market accepts no new orders. */
  closed: boolean
}

/**
 * The order books of two opposite outcomes. Tapping a price opens the ticket with a limit order for
 * everything offered up to that price.
 */
export function OrderBook({ outcomes, context, closed }: OrderBookProps) {
  const { selections, select, setDraftPrice } = useSlip()
  const selected = outcomes.find(outcome => isSelected(outcome, selections))
  const sideOf = (outcome: BoardCell, align: 'left' | 'right') => ({
    hash: outcome.orderContextHash,
    title: outcome.title,
    align,
    role: selected && (outcome === selected ? ('own' as const) : ('other' as const)),
  })
  const [first, second] = outcomes

  return (
    <OrderBookLadder
      sides={[sideOf(first, 'left'), sideOf(second, 'right')]}
      onPick={({ hash, price, amount }) => {
        if (closed) return
        const outcome = hash === second.orderContextHash ? second : first
        const offer = { ...outcome, price, available: amount, liquid: true }
        select({ ...selectionOf(offer, context), intent: 'limit', takeAmount: amount })
        setDraftPrice(hash, price)
      }}
    />
  )
}
