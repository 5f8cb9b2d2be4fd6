import { getHiddenOrders, type Id, setOrderHidden } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'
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

/** Shows the choice at once. */
export function useHideOrder(orderId: Id) {
  const queryClient = useQueryClient()
  const queryKey = hiddenKey(orderId)
  return useWrite({
    mutationFn: (hidden: boolean) =>
      sendOrFind(
        () => setOrderHidden(orderId, hidden),
        async () => isAmong(await getHiddenOrders([orderId]), orderId) === hidden || undefined,
      ),
    repeats: true,
    // Two quick presses arrive in their order.
    scope: { id: queryKey.join(' ') },
    onMutate: async hidden => {
      await queryClient.cancelQueries({ queryKey })
      const before = queryClient.getQueryData<HiddenOrders>(queryKey)
      queryClient.setQueryData<HiddenOrders>(queryKey, { hidden: hidden ? [String(orderId)] : [] })
      return { before }
    },
    onError: (_error, _hidden, change) => {
      if (!change?.before) return queryClient.resetQueries({ queryKey })
      queryClient.setQueryData(queryKey, change.before)
    },
    meta: { changes: 'hiding', errorTitle: 'Could not change that' },
  })
}
