/*
 * Cancels one order or several, with the same sequence for both. The affected orders are first
 * passed to `narrateOrders`, whose result is kept as `release` and called once the write has
 * settled, whether it succeeded or not. If the outcome of the request is unclear, the books are
 * read again and the absence of the orders counts as success. Successful answers go to
 * `writeAnswers`.
 */
import {
  type BulkCancelAnswer,
  bulkCancelOrdersV2,
  cancelOrderV2,
  type Id,
  type MarketType,
} from '@quorvex/api'
import { entriesWithOrders, narrateOrders } from '@quorvex/exchange/books'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { readBooksAnew } from './sending/readBooksAnew'
import { writeAnswers } from './writeAnswers'

/** Orders are named with the book that lists them: the answer tells it only while something is left. */
type Book = { market_type?: MarketType }

export function useCancelOrder() {
  const queryClient = useQueryClient()
  return useWrite({
    // The second function stands in for a lost answer: `{}` means the order has left the books,
    // while undefined means it is still listed and nothing can be concluded.
    mutationFn: ({ order_id }: { order_id: Id } & Book) =>
      sendOrFind(
        () => cancelOrderV2({ order_id }),
        async () => ((await areGone(queryClient, [order_id])) ? {} : undefined),
      ),
    itemOf: ({ order_id }) => order_id,
    onMutate: ({ order_id }) => narrateOrders(queryClient, [order_id]),
    // `release` is what `onMutate` returned. It is optional because a failed `onMutate` leaves
    // nothing to call.
    onSettled: (_answer, _error, _request, release) => release?.(),
    onSuccess: (answer, { market_type }) => writeAnswers(queryClient, [answer], market_type),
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
    // The substitute answer is all or nothing: if one of three orders is still in the books, it is
    // undefined. Otherwise every requested id is reported as cancelled, which gives
    // `tellCancelled` its count.
    mutationFn: ({ order_ids }: { order_ids: Id[] } & Book) =>
      sendOrFind(
        () => bulkCancelOrdersV2(order_ids),
        async () =>
          (await areGone(queryClient, order_ids)) ? { cancelled: order_ids } : undefined,
      ),
    onMutate: ({ order_ids }) => narrateOrders(queryClient, order_ids),
    onSettled: (_answer, _error, _request, release) => release?.(),
    // The entries arrive keyed by outcome, so each pair is turned into the shape of a single
    // answer. The substitute answer has no entries; the default then yields an empty list.
    onSuccess: ({ portfolio_entries = {} }, { market_type }) => {
      const answers = Object.entries(portfolio_entries).map(
        ([order_context_hash, portfolio_entry]) => ({ order_context_hash, portfolio_entry }),
      )
      writeAnswers(queryClient, answers, market_type)
    },
    meta: { changes: 'order', success: tellCancelled, errorTitle: "Couldn't cancel those orders" },
  })
}

/** When the answer got lost: what is no longer in the books has been taken back. */
async function areGone(queryClient: QueryClient, orderIds: Id[]): Promise<boolean> {
  return entriesWithOrders(await readBooksAnew(queryClient), orderIds).length === 0
}

/**
 * Two cancelled and one skipped give "2 orders cancelled · 1 could not be". A missing list counts
 * as empty.
 */
function tellCancelled({ cancelled = [], skipped = [] }: BulkCancelAnswer): string {
  const count = cancelled.length
  const told = count === 1 ? '1 order cancelled' : `${count} orders cancelled`
  return skipped.length > 0 ? `${told} · ${skipped.length} could not be` : told
}
