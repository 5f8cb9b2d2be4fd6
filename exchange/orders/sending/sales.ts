import {
  getOrderActivity,
  type Id,
  type MarketType,
  type OrderContextHash,
  type PortfolioEntry,
} from '@quorvex/api'
import { narrateOutcome } from '@quorvex/exchange/books'
import { UnheardAnswer } from '@quorvex/frame/writes'
import { sellablePart } from '../trades/sales'
import {
  isSameAmount,
  ORDER_WORDS,
  type OrderKind,
  orderName,
  ordersNamedIn,
  placedWords,
} from './placed'

type SaleTrail = {
  hash: OrderContextHash
  unit: MarketType
  price: number
  contracts: number
  /** The purchase whose story tells of the sales. */
  purchaseId: Id | undefined
}

/** Contracts are counted by their average cost, which may have moved a little since. */
const SHARE_SLACK = 0.01

/** A sale that has filled is in no book any more: the story of what it sold tells of it. */
export const SALE: OrderKind<SaleTrail> = {
  name: 'sale',
  isDated: true,
  ...ORDER_WORDS,
  noun: 'sale',
  about: ({ unit, hash }) => [unit, hash],
  nothing: 'Your sale didn’t get through. Nothing was sold.',
  done: 'Your sale was placed.',
  tell: answer => placedWords('Your sale was placed', 'sell', answer),
  narrate: ({ hash }) => narrateOutcome(hash),
  tracesIn: ordersNamedIn,
  knownIn: (books, { unit, hash }) =>
    (books[unit][hash]?.resting_sell_orders ?? []).map(({ order_id }) => orderName(order_id)),
  traces: async ({ hash, price, contracts, purchaseId }) => {
    if (purchaseId === undefined) throw new UnheardAnswer(ORDER_WORDS.unclear)
    const { activity = [], entry } = await getOrderActivity(purchaseId)
    return activity
      .filter(event => event.kind === 'sale_placed' && isSameAmount(event.price, price))
      .filter(event => isAbout(event.contracts, contracts))
      .flatMap(({ order_id, at }) => {
        if (order_id === undefined) return []
        const order_context = { order_ids: [order_id] }
        return {
          name: orderName(order_id),
          at: at === undefined ? undefined : Date.parse(at),
          answer: { order_context_hash: hash, portfolio_entry: entry, order_context },
        }
      })
  },
}

function isAbout(told: number | undefined, sought: number): boolean {
  return told === undefined || Math.abs(told - sought) <= Math.max(sought, 1) * SHARE_SLACK
}

/** How a sale of so many dollars of the position's stake will be told of. */
export function saleTrail(entry: PortfolioEntry | undefined, amount: number) {
  const { stake, contracts } = sellablePart(entry)
  return {
    contracts: stake > 0 ? (contracts * amount) / stake : 0,
    purchaseId: entry?.positions?.find(({ challenger }) => !challenger)?.order_id,
  }
}
