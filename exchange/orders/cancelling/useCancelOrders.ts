import {
  type BulkCancelAnswer,
  bulkCancelOrdersV2,
  cancelOrderV2,
  type Id,
  type MarketType,
} from '@quorvex/api'
import { endOrders, narrateOrders } from '@quorvex/exchange/books'
import { useUnanswered, useWrite, useWriteKey } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { writeAnswers } from '../sending/writeAnswers'

/** Whether the orders are for real money or practice. Callers have to say so, because the response may not. */
type Book = { market_type?: MarketType }

/** The mutation key of all cancellations, of one order or several, on any page. */
const CANCELLING = ['orderActivity'] as const

/**
 * Returns a function that tells whether one of these orders is being cancelled, so that no other button
 * cancels it again.
 */
export function useIsCancelling() {
  const underWay = useUnanswered<{ order_id?: Id; order_ids?: Id[] }>(CANCELLING)
  const leaving = underWay.flatMap(({ order_id, order_ids = [] }) => [order_id, ...order_ids])
  const names = new Set(leaving.map(String))
  return (orderIds: Id[]) => orderIds.some(orderId => names.has(String(orderId)))
}

export function useCancelOrder() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: async ({ order_id }: { order_id: Id } & Book) =>
      (await cancelOrderV2({ order_id })) ?? {},
    itemOf: ({ order_id }) => order_id,
    mutationKey: useWriteKey(CANCELLING),
    onMutate: ({ order_id }) => narrateOrders(queryClient, [order_id], 'gone'),
    onSettled: (_answer, _error, _request, release) => release?.(),
    onSuccess: (answer, { order_id, market_type }) => {
      endOrders(queryClient, [order_id])
      writeAnswers(queryClient, [answer], market_type)
    },
    meta: {
      changes: 'order',
      success: 'Order cancelled.',
      errorTitle: "Couldn't cancel that order",
    },
  })
}

export function useBulkCancelOrders() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: async ({ order_ids }: { order_ids: Id[] } & Book) =>
      (await bulkCancelOrdersV2(order_ids)) ?? {},
    mutationKey: useWriteKey(CANCELLING),
    onMutate: ({ order_ids }) => narrateOrders(queryClient, order_ids, 'gone'),
    onSettled: (_answer, _error, _request, release) => release?.(),
    onSuccess: (answer, { market_type }) => {
      const { cancelled = [], portfolio_entries = {} } = answer
      endOrders(queryClient, cancelled)
      const answers = Object.entries(portfolio_entries).map(
        ([order_context_hash, portfolio_entry]) => ({ order_context_hash, portfolio_entry }),
      )
      writeAnswers(queryClient, answers, market_type)
      if (isInVain(answer)) toast.warning(tellCancelled(answer))
    },
    meta: {
      changes: 'order',
      success: answer => (isInVain(answer) ? undefined : tellCancelled(answer)),
      errorTitle: "Couldn't cancel those orders",
    },
  })
}

function isInVain({ cancelled = [], skipped = [] }: BulkCancelAnswer): boolean {
  return cancelled.length === 0 && skipped.length > 0
}

function tellCancelled({ cancelled = [], skipped = [] }: BulkCancelAnswer): string {
  const count = cancelled.length
  const told = count === 1 ? '1 order cancelled' : `${count} orders cancelled`
  return skipped.length > 0 ? `${told} · ${skipped.length} could not be` : told
}
