/*
 * Describes a buy so that it can be found again in the player's books. `knownIn` names the orders
 * that an outcome shows already; `traces` later looks for others and asks for the story of each.
 * Only an order whose story agrees with the price, amount and opponent that were sent becomes a
 * trace. Both go through `buysIn` and `orderName`, since names that differed would make an old
 * order look new.
 */
import {
  getOrderActivity,
  type Id,
  type MarketType,
  type OrderContextHash,
  type PortfolioEntry,
} from '@quorvex/api'
import { narrateOutcome } from '@quorvex/exchange/books'
import type { Trace } from '@quorvex/frame/writes'
import { useChallengeIntent } from '../challenges/useChallengeIntent'
import { findTraces } from './findTraces'
import {
  isSameAmount,
  isSameId,
  ORDER_WORDS,
  type OrderKind,
  orderName,
  ordersNamedIn,
  type Placed,
  placedWords,
} from './placed'

type BuyTrail = {
  hash: OrderContextHash
  unit: MarketType
  price: number
  amount: number
  /** Whom it challenges. */
  opponentId?: Id
  /** When its player had set out for that challenge. */
  setOutAt?: number
}

/** A buy, whether it fills, waits or challenges somebody. */
export const BUY: OrderKind<BuyTrail> = {
  name: 'buy',
  isDated: true,
  ...ORDER_WORDS,
  about: ({ unit, hash }) => [unit, hash],
  done: 'Your order was placed.',
  tell: answer => placedWords('Your order was placed', 'buy', answer),
  onDone: ({ setOutAt }) =>
    setOutAt !== undefined && useChallengeIntent.getState().fulfil(setOutAt),
  narrate: ({ hash }) => narrateOutcome(hash),
  tracesIn: ordersNamedIn,
  knownIn: (books, { unit, hash }) => buysIn(books[unit][hash]).map(orderName),
  traces: (trail, sent) =>
    findTraces(sent, [trail.hash], async books => {
      const entry = books[trail.unit][trail.hash]
      // `findTraces` drops known names as well, but leaving them out here saves a request for
      // each.
      const orderIds = buysIn(entry).filter(id => !sent.known?.includes(orderName(id)))
      // Each order gives one trace or none, hence the `flat`. If one story can't be loaded, the
      // whole search fails instead of reporting that nothing was found.
      return (await Promise.all(orderIds.map(id => traceOf(id, trail, entry)))).flat()
    }),
}

function buysIn(entry: PortfolioEntry | undefined): Id[] {
  const { resting_buy_orders = [], closed_buy_orders = [], positions = [] } = entry ?? {}
  // Challenges that the player received are left out: somebody else placed those orders.
  const sent = entry?.h2h_challenges?.filter(({ direction }) => direction === 'sent') ?? []
  const orders = [...resting_buy_orders, ...closed_buy_orders, ...positions, ...sent]
  // An order that filled in part can show up both as resting and as a position, and several fills
  // can share one id. The set keeps one of each, and comparing strings makes 4 and '4' the same.
  // Entries without an id drop out.
  return [...new Set(orders.flatMap(({ order_id }) => order_id ?? []).map(String))]
}

/** The books don't tell what an order was when it was placed; its own story does. */
async function traceOf(
  orderId: Id,
  { hash, price, amount, opponentId }: BuyTrail,
  entry: PortfolioEntry | undefined,
): Promise<Trace<Placed>[]> {
  const { order, activity = [] } = await getOrderActivity(orderId)
  // Another new buy of the same outcome may be in the books too. For $10 at 0.4, an order of $10
  // at 0.5 isn't a match. `initial_amt` is compared because it is the amount at the start.
  const isAlike =
    order !== undefined &&
    isSameAmount(order.price, price) &&
    isSameAmount(order.initial_amt, amount) &&
    isSameId(order.h2h_id, opponentId)
  if (!isAlike) return []
  // Without a dated `placed` event the trace still counts, but has no time.
  const placed = activity.find(({ kind }) => kind === 'placed')
  return [
    {
      name: orderName(orderId),
      at: placed?.at === undefined ? undefined : Date.parse(placed.at),
      answer: {
        order_context_hash: hash,
        portfolio_entry: entry,
        order_context: { order_ids: [orderId] },
      },
    },
  ]
}
