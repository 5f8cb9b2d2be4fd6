import { getHiddenOrders, type Id, setOrderHidden } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { useUnanswered } from '@quorvex/frame/writes'
import { useChoice } from '../choices'

type HiddenOrders = Awaited<ReturnType<typeof getHiddenOrders>>

const hiddenKey = (orderId: Id) => ['social', 'hidden-orders', String(orderId)] as const

/** Whether the player has hidden this trade from their followers. */
export function useOrderIsHidden(orderId: Id) {
  const chosen = useUnanswered<boolean>(hiddenKey(orderId)).at(-1)
  return useAccountQuery({
    queryKey: hiddenKey(orderId),
    queryFn: () => getHiddenOrders([orderId]),
    select: answer => chosen ?? isAmong(answer, orderId),
    staleTime: 30_000,
    meta: { silent: true },
  })
}

function isAmong({ hidden = [] }: HiddenOrders, orderId: Id): boolean {
  return hidden.map(String).includes(String(orderId))
}

export function useHideOrder(orderId: Id) {
  return useChoice({
    mutationFn: (isHidden: boolean) => setOrderHidden(orderId, isHidden),
    itemOf: () => orderId,
    queryKey: hiddenKey(orderId),
    choose: (_answer: HiddenOrders, isHidden) => ({ hidden: isHidden ? [String(orderId)] : [] }),
    meta: { changes: 'hiding', errorTitle: 'Could not change that' },
  })
}
