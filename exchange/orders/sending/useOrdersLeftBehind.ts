/*
 * Once the player is known, looks up each order left from an earlier run and shows a toast for it:
 * success if it is found, an error if not, a warning if the search fails.
 */
import { errorMessage } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { findOrder, LEAST_PATIENCE_MS } from './findOrder'
import { forgetUnanswered, readLeftBehind } from './unansweredOrders'
import { NOT_PLACED, ORDER_PLACED } from './useSendOrder'

/** Tells what became of orders that were under way when the app was closed or reloaded. */
export function useOrdersLeftBehind() {
  const queryClient = useQueryClient()
  const { playerId } = useApi()
  useEffect(() => {
    if (playerId === undefined) return
    void readLeftBehind(playerId).then(orders => {
      for (const order of orders) {
        // The searches run side by side. Each order is forgotten once its search ends, even in
        // failure.
        findOrder(queryClient, order, LEAST_PATIENCE_MS)
          .then(found => (found ? toast.success(ORDER_PLACED) : toast.error(NOT_PLACED)))
          .catch(unknown => toast.warning(errorMessage(unknown)))
          .finally(() => forgetUnanswered(order.id))
      }
    })
  }, [playerId, queryClient])
}
