import { getHiddenOrders, type Id, setOrderHidden } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { useChoice } from '@quorvex/frame/writes'

type HiddenOrders = Awaited<ReturnType<typeof getHiddenOrders>>

const hiddenKey = (orderId: Id) => ['social', 'hidden-orders', String(orderId)] as const

/** Whether the players who follow one are kept from seeing this trade. */
export function useOrderIsHidden(orderId: Id) {
  return useAccountQuery({
    queryKey: hiddenKey(orderId),
    queryFn: () => getHiddenOrders([orderId]),
    select: answer => isAmong(answer, orderId),
    staleTime: 30_000,
    meta: { silent: true },
  })
}

function isAmong({ hidden = [] }: HiddenOrders, orderId: Id): boolean {
  return hidden.map(String).includes(String(orderId))
}

export function useHideOrder(orderId: Id) {
  return useChoice({
    queryKey: hiddenKey(orderId),
    read: () => getHiddenOrders([orderId]),
    send: (hidden: boolean) => setOrderHidden(orderId, hidden),
    apply: (_answer, hidden) => ({ hidden: hidden ? [String(orderId)] : [] }),
    changes: 'hiding',
    meta: { errorTitle: 'Could not change that' },
  })
}
