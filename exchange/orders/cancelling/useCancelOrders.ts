import {
  type BulkCancelAnswer,
  bulkCancelOrdersV2,
  cancelOrderV2,
  type Id,
  type MarketType,
} from '@quorvex/api'
import { endOrders, narrateOrders } from '@quorvex/exchange/books'
import { isUnheard } from '@quorvex/frame/queries'
import { useUnanswered, useWrite, useWriteKey } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { writeAnswers } from '../sending/writeAnswers'

/** Orders are named with the book that lists them: the answer tells it only while something is left. */
type Book = { market_type?: MarketType }

/** Names each cancellation, of one order or of many, wherever it was asked for. */
const CANCELLING = ['orderActivity'] as const

/** Tells whether one of these orders is being cancelled: no other button may send that again. */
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
    mutationFn: ({ order_ids }: { order_ids: Id[] } & Book) => cancelMany(order_ids),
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

/** The service takes no more in one call. */
const MOST_ORDERS = 1_000

async function cancelMany(order_ids: Id[]): Promise<BulkCancelAnswer> {
  const first = (await bulkCancelOrdersV2(order_ids.slice(0, MOST_ORDERS))) ?? {}
  const others = order_ids.slice(MOST_ORDERS)
  if (others.length === 0) return first
  const then = await cancelMany(others).catch((failure): BulkCancelAnswer => {
    if (isUnheard(failure)) throw failure
    // A refusal undoes none of the first.
    return { skipped: others }
  })
  return {
    cancelled: [...(first.cancelled ?? []), ...(then.cancelled ?? [])],
    skipped: [...(first.skipped ?? []), ...(then.skipped ?? [])],
    portfolio_entries: { ...first.portfolio_entries, ...then.portfolio_entries },
  }
}

function isInVain({ cancelled = [], skipped = [] }: BulkCancelAnswer): boolean {
  return cancelled.length === 0 && skipped.length > 0
}

function tellCancelled({ cancelled = [], skipped = [] }: BulkCancelAnswer): string {
  const count = cancelled.length
  const told = count === 1 ? '1 order cancelled' : `${count} orders cancelled`
  return skipped.length > 0 ? `${told} · ${skipped.length} could not be` : told
}
