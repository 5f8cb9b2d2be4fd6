import type { EntryChange } from './changes'

/** Its toasts would lie over the page for as long as an order fills, if each part had its own. */
const TOLD_AGAIN_MS = 60_000

type Tell = (change: EntryChange) => void

/** The orders of which a part was told within the last minute, and what has come since. */
const filling = new Map<
  string,
  { untold?: EntryChange; tell: Tell; timer: ReturnType<typeof setTimeout> }
>()

/** Tells the first part of an order, and the others together: once a minute, and when it ends. */
export function tellInParts(
  change: EntryChange,
  { orderId, isWorking }: { orderId: string; isWorking: boolean },
  tell: Tell,
) {
  const last = filling.get(orderId)
  const untold = together(last?.untold, change)
  if (last && isWorking) {
    Object.assign(last, { untold, tell })
    return
  }
  clearTimeout(last?.timer)
  filling.delete(orderId)
  tell(untold)
  if (isWorking) gather(orderId, tell)
}

function gather(orderId: string, tell: Tell) {
  const timer = setTimeout(() => {
    const last = filling.get(orderId)
    filling.delete(orderId)
    if (!last?.untold) return
    last.tell(last.untold)
    gather(orderId, last.tell)
  }, TOLD_AGAIN_MS)
  filling.set(orderId, { tell, timer })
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
