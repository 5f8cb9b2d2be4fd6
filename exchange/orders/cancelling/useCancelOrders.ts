/*
 * Cancels one order or several and brings the cached books in line. Both hooks write under one
 * shared key, through which `useIsCancelling` sees the pending requests of either. Each hook
 * narrates its orders as gone when the request starts, and on success marks the cancelled ones
 * before applying the portfolio entries from the answer.
 */
import {
  type BulkCancelResponse,
  bulkCancelOrdersV2,
  cancelOrderV2,
  type Id,
  type MarketType,
} from '@quorvex/api'
import { markOrdersCancelled, narrateOrders } from '@quorvex/exchange/books'
import { usePendingWrites, useWrite, useWriteKey } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { applyResponses } from '../sending/applyResponses'

/** Whether the orders are for real money or practice. Callers have to say so, because the response may not. */
type WithMarketType = { market_type?: MarketType }

/** The mutation key of all cancellations, of one order or several, on any page. */
const CANCEL_KEY = ['orderActivity'] as const

/**
 * Returns a function that tells whether one of these orders is being cancelled, so that no other button
 * cancels it again.
 */
export function useIsCancelling() {
  const pendingRequests = usePendingWrites<{ order_id?: Id; order_ids?: Id[] }>(CANCEL_KEY)
  // A single cancellation carries `order_id` and a bulk one `order_ids`, so both shapes are
  // flattened into one list.
  const pendingIds = pendingRequests.flatMap(({ order_id, order_ids = [] }) => [
    order_id,
    ...order_ids,
  ])
  // Ids are compared as strings, so that 7 and "7" count as the same order.
  const idSet = new Set(pendingIds.map(String))
  return (orderIds: Id[]) => orderIds.some(orderId => idSet.has(String(orderId)))
}

export function useCancelOrder() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: async ({ order_id }: { order_id: Id } & WithMarketType) =>
      (await cancelOrderV2({ order_id })) ?? {},
    itemOf: ({ order_id }) => order_id,
    mutationKey: useWriteKey(CANCEL_KEY),
    onMutate: ({ order_id }) => narrateOrders(queryClient, [order_id], 'gone'),
    // Runs after success and failure alike, so that a failed cancellation doesn't leave the order
    // narrated as gone.
    onSettled: (_answer, _error, _request, release) => release?.(),
    onSuccess: (answer, { order_id, market_type }) => {
      markOrdersCancelled(queryClient, [order_id])
      applyResponses(queryClient, [answer], market_type)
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
    mutationFn: async ({ order_ids }: { order_ids: Id[] } & WithMarketType) =>
      (await bulkCancelOrdersV2(order_ids)) ?? {},
    mutationKey: useWriteKey(CANCEL_KEY),
    onMutate: ({ order_ids }) => narrateOrders(queryClient, order_ids, 'gone'),
    onSettled: (_answer, _error, _request, release) => release?.(),
    onSuccess: (answer, { market_type }) => {
      const { cancelled = [], portfolio_entries = {} } = answer
      // Marks only the ids that the answer lists as cancelled, not all that were requested,
      // because some may have been skipped.
      markOrdersCancelled(queryClient, cancelled)
      // The entries come keyed by hash, and are reshaped here into the same kind of answers that a
      // single cancellation passes on.
      const answers = Object.entries(portfolio_entries).map(
        ([order_context_hash, portfolio_entry]) => ({ order_context_hash, portfolio_entry }),
      )
      applyResponses(queryClient, answers, market_type)
      // A request can succeed without cancelling anything. The player then gets this warning, and
      // `success` below returns undefined.
      if (hasCancelledNone(answer)) toast.warning(bulkCancelText(answer))
    },
    meta: {
      changes: 'order',
      success: answer => (hasCancelledNone(answer) ? undefined : bulkCancelText(answer)),
      errorTitle: "Couldn't cancel those orders",
    },
  })
}

/**
 * An answer with neither cancelled nor skipped orders doesn't count as such, and is told as "0
 * orders cancelled".
 */
function hasCancelledNone({ cancelled = [], skipped = [] }: BulkCancelResponse): boolean {
  return cancelled.length === 0 && skipped.length > 0
}

/**
 * Two cancelled and one skipped give "2 orders cancelled · 1 could not be".
 */
function bulkCancelText({ cancelled = [], skipped = [] }: BulkCancelResponse): string {
  const count = cancelled.length
  const text = count === 1 ? '1 order cancelled' : `${count} orders cancelled`
  return skipped.length > 0 ? `${text} · ${skipped.length} could not be` : text
}
