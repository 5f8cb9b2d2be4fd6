import { randomId } from '@quorvex/platform/randomId'
import { storage } from '@quorvex/platform/storage'
import type { SentOrder } from './findOrder'

/** An order whose answer hasn't reached this device yet. */
type UnansweredOrder = SentOrder & { id: string; playerId: string }

const KEY = 'unheardOrders'

const underWay = new Map<string, UnansweredOrder>()
/** Those of an earlier run, which ended before their answers came. */
const leftBehind = storage.get(KEY).then(ordersIn, () => [])

/** Keeps an order on the device until it is answered: a reload doesn't forget it. */
export function keepUnanswered(order: SentOrder, playerId: string | undefined): () => void {
  if (playerId === undefined) return () => undefined
  const id = randomId()
  underWay.set(id, { ...order, id, playerId })
  void store()
  return () => forgetUnanswered(id)
}

export function forgetUnanswered(id: string) {
  underWay.delete(id)
  void store()
}

/** What this player sent just before the app was closed. Each order is given out once. */
export async function readLeftBehind(playerId: string): Promise<UnansweredOrder[]> {
  const orders = await leftBehind
  const own = orders.filter(order => order.playerId === playerId && !underWay.has(order.id))
  for (const order of own) underWay.set(order.id, order)
  return own
}

async function store() {
  await leftBehind
  // Not kept, the order is still told for as long as the app runs.
  await storage.set(KEY, JSON.stringify([...underWay.values()])).catch(() => undefined)
}

function ordersIn(text: string | null): UnansweredOrder[] {
  const orders: unknown = JSON.parse(text ?? '[]')
  return Array.isArray(orders) ? orders : []
}
