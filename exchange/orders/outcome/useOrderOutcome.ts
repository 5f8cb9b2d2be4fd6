import { getOrderActivity, type Id } from '@quorvex/api'
import { useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { hasEnded, type OrderOutcome, type OrderSide, outcomeOf } from './orderOutcome'

const POLL_MS = 600
/** A market order may take this long to fill. Only then is an unfilled order reported as resting. */
const TIME_TO_FILL_MS = 1_200
const MAX_POLL_MS = 8_000
/** The polling interval after that, while the order's activity couldn't be fetched. */
const SLOW_POLL_MS = 5_000

/**
 * Follows an order that was just sent. Polls its activity for a few seconds. Later fills show too, because
 * the activity is refetched whenever the portfolio changes.
 */
export function useOrderOutcome(
  /** Undefined while there is no order. */
  order_id: Id | undefined,
  side: OrderSide = 'buy',
  /** When the order was placed. Needed if the caller may be mounted again for the same order. */
  placedAt?: number,
): OrderOutcome {
  const orderId = order_id === undefined ? undefined : String(order_id)
  const hasSettled = useElapsed(orderId, TIME_TO_FILL_MS, placedAt)
  const hasTimedOut = useElapsed(orderId, MAX_POLL_MS, placedAt)

  const { data: activity } = useQuery({
    queryKey: ['orders', 'activity', orderId],
    queryFn: () => getOrderActivity(orderId ?? ''),
    enabled: orderId !== undefined,
    staleTime: 0,
    gcTime: 0,
    refetchInterval: ({ state }) => {
      if (hasEnded(state.data, orderId, side)) return false
      if (!hasTimedOut) return POLL_MS
      return state.data ? false : SLOW_POLL_MS
    },
    meta: { silent: true },
  })

  return outcomeOf(activity, { orderId, side, hadTimeToFill: hasSettled, hasTimedOut })
}

/** Whether this much time has passed since the id was first passed, or since the given time. */
function useElapsed(id: string | undefined, ms: number, since = Number.POSITIVE_INFINITY): boolean {
  const [elapsedId, setElapsedId] = useState(() => (Date.now() - since >= ms ? id : undefined))
  useEffect(() => {
    if (id === undefined) return
    const timer = setTimeout(() => setElapsedId(id), ms)
    return () => clearTimeout(timer)
  }, [id, ms])
  return id !== undefined && elapsedId === id
}
