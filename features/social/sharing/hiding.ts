/*
 * Reads and changes whether a single order is hidden, with one cache entry for each order. The key
 * joins the two hooks: the reader also looks up pending writes by it and lets the last one win
 * over the server's answer.
 */
import { getHiddenOrders, type Id, setOrderHidden } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { usePendingWrites } from '@quorvex/frame/writes'
import { useOptimisticChoice } from '../useOptimisticChoice'

type HiddenOrders = Awaited<ReturnType<typeof getHiddenOrders>>

const hiddenKey = (orderId: Id) => ['social', 'hidden-orders', String(orderId)] as const

/** Whether the player has hidden this trade from their followers. */
export function useOrderIsHidden(orderId: Id) {
  const chosen = usePendingWrites<boolean>(hiddenKey(orderId)).at(-1)
  return useAccountQuery({
    queryKey: hiddenKey(orderId),
    queryFn: () => getHiddenOrders([orderId]),
    select: answer => chosen ?? includesOrder(answer, orderId),
    staleTime: 30_000,
    meta: { silent: true },
  })
}

/**
 * Compares ids as strings, so that 881 and '881' match. A missing list means that nothing is
 * hidden.
 */
function includesOrder({ hidden = [] }: HiddenOrders, orderId: Id): boolean {
  return hidden.map(String).includes(String(orderId))
}

export function useHideOrder(orderId: Id) {
  return useOptimisticChoice({
    mutationFn: (isHidden: boolean) => setOrderHidden(orderId, isHidden),
    itemOf: () => orderId,
    queryKey: hiddenKey(orderId),
    // The query asks about this order alone, so the whole answer is either its id or an empty
    // list.
    applyChoice: (_answer: HiddenOrders, isHidden) => ({
      hidden: isHidden ? [String(orderId)] : [],
    }),
    meta: { changes: 'hiddenOrders', errorTitle: 'Could not change that' },
  })
}
