import { useState } from 'react'

/** Ranks change with every trade: a list that followed them would move under the finger. */
export function useStableOrder(ids: string[]): string[] {
  const [order, setOrder] = useState(ids)
  const next = keepOrder(order, ids)
  if (next !== order) setOrder(next)
  return next
}

/** Those that stay keep their places; new ones come last. */
export function keepOrder(order: string[], ids: string[]): string[] {
  const kept = order.filter(id => ids.includes(id))
  const added = ids.filter(id => !order.includes(id))
  return added.length === 0 && kept.length === order.length ? order : [...kept, ...added]
}
