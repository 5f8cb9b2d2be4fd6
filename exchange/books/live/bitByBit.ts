import type { EntryChange } from './changes'

/** Its toasts would lie over the page for as long as an order fills, if each part had its own. */
const TOLD_AGAIN_MS = 60_000

/** By order: when its last part was told, and what has come since. */
const filling = new Map<string, { toldAt: number; untold?: EntryChange }>()

/**
 * What to tell now that an order has changed: its first part, and the others together, once a minute
 * and when it ends.
 */
export function dueOf(
  change: EntryChange,
  { orderId, isWorking }: { orderId: string; isWorking: boolean },
  now = Date.now(),
): EntryChange | undefined {
  const last = filling.get(orderId)
  const untold = together(last?.untold, change)
  if (last && isWorking && now - last.toldAt < TOLD_AGAIN_MS) {
    last.untold = untold
    return undefined
  }
  if (isWorking) filling.set(orderId, { toldAt: now })
  else filling.delete(orderId)
  return untold
}

function together(before: EntryChange | undefined, change: EntryChange): EntryChange {
  // A fill says more than the order that ended after it.
  if (before && change.kind === 'gone') return before
  if (before?.kind === 'filled' && change.kind === 'filled') {
    const contracts = before.contracts + change.contracts
    const paid = before.contracts * before.price + change.contracts * change.price
    return { kind: 'filled', contracts, price: paid / contracts }
  }
  if (before?.kind === 'closed' && change.kind === 'closed') {
    return {
      kind: 'closed',
      contracts: before.contracts + change.contracts,
      proceeds: before.proceeds + change.proceeds,
      cost: before.cost + change.cost,
    }
  }
  return change
}
