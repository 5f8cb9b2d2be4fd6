import { useState } from 'react'

/**
 * Keeps ids in the order in which they first appeared. Ranks change with every trade, and a row that moves
 * could be pressed by mistake.
 */
export function useStableOrder(ids: string[]): string[] {
  const [order, setOrder] = useState(ids)
  const next = keepOrder(order, ids)
  if (next !== order) setOrder(next)
  return next
}

/** Keeps the remaining ids in their order, and appends new ones. */
export function keepOrder(order: string[], ids: string[]): string[] {
  const kept = order.filter(id => ids.includes(id))
  const added = ids.filter(id => !order.includes(id))
  return added.length === 0 && kept.length === order.length ? order : [...kept, ...added]
}
