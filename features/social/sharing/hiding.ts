import { getHiddenOrders, type Id, setOrderHidden } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'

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

/** Shows at once. What fails jumps back. */
export function useHideOrder(orderId: Id) {
  const queryClient = useQueryClient()
  const queryKey = hiddenKey(orderId)
  return useWrite({
    mutationFn: (hidden: boolean) => setOrderHidden(orderId, hidden),
    itemOf: () => orderId,
    onMutate: async hidden => {
      await queryClient.cancelQueries({ queryKey })
      const before = queryClient.getQueryData<HiddenOrders>(queryKey)
      queryClient.setQueryData<HiddenOrders>(queryKey, { hidden: hidden ? [String(orderId)] : [] })
      return before
    },
    onError: (_failure, _hidden, before) => queryClient.setQueryData(queryKey, before),
    meta: { changes: 'hiding', errorTitle: 'Could not change that' },
  })
}
