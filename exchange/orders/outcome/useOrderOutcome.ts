import { getOrderActivity, type Id } from '@quorvex/api'
import { useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { hasEnded, type OrderOutcome, type OrderSide, outcomeOf } from './orderOutcome'

const POLL_MS = 600
/** A market order may take a moment to fill: before this, nothing found isn't news. */
const EARLIEST_RESTING_MS = 1_200
const LONGEST_POLL_MS = 8_000
/** Nothing has been heard of the order by then. */
const LATE_POLL_MS = 5_000

/**
 * Finds out what became of an order that was just sent. It asks for a few seconds, and again with
 * every change of the player's books for as long as the caller shows the order.
 */
export function useOrderOutcome(
  /** Absent while no order is followed. */
  order_id: Id | undefined,
  side: OrderSide = 'buy',
  /** When it was placed, if it may have been followed before. */
  placedAt?: number,
): OrderOutcome {
  const orderId = order_id === undefined ? undefined : String(order_id)
  const hasSettled = useElapsed(orderId, EARLIEST_RESTING_MS, placedAt)
  const hasTimedOut = useElapsed(orderId, LONGEST_POLL_MS, placedAt)

  const { data: activity } = useQuery({
    queryKey: ['orders', 'activity', orderId],
    queryFn: () => getOrderActivity(orderId ?? ''),
    enabled: orderId !== undefined,
    staleTime: 0,
    gcTime: 0,
    refetchInterval: ({ state }) => {
      if (hasEnded(state.data, orderId, side)) return false
      if (!hasTimedOut) return POLL_MS
      return state.data ? false : LATE_POLL_MS
    },
    meta: { silent: true },
  })

  return outcomeOf(activity, { orderId, side, hasSettled, hasTimedOut })
}

/** Whether this much time has passed with the same id, or since it was placed. */
function useElapsed(id: string | undefined, ms: number, since = Number.POSITIVE_INFINITY): boolean {
  const [elapsedId, setElapsedId] = useState(() => (Date.now() - since >= ms ? id : undefined))
  useEffect(() => {
    if (id === undefined) return
    const timer = setTimeout(() => setElapsedId(id), ms)
    return () => clearTimeout(timer)
  }, [id, ms])
  return id !== undefined && elapsedId === id
}
