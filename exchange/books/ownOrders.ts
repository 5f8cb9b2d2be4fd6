import type { Id, OrderContextHash, PortfolioEntry, RestingOrder } from '@quorvex/api'
import { FLOAT_SLACK, oppositePrice, priceInCents, roundToCents } from '@quorvex/exchange/money'
import { oppositeContextHash, orderBookKey, parseOutcomeKey } from '@quorvex/exchange/outcomes'
import { useAccountQuery } from '@quorvex/frame/player'
import { isOnOrderBook } from './orderRules'
import type { PortfolioBook, PortfolioBooks } from './portfolioBooks'
import { portfolioQuery } from './usePortfolio'

type Level = { price: number; size: number }

/** An order of the player in an order book. `open_amt` is in dollars. */
type OwnOrder = Pick<RestingOrder, 'price' | 'open_amt'>

/**
 * The player's orders on one outcome. Someone who buys it would trade with `offers`, someone who sells it
 * with `bids`.
 */
export type OwnOrders = { offers: OwnOrder[]; bids: OwnOrder[] }

/** The player's orders in one contest, by order book (`orderBookKey`). */
export type OwnOrdersByBook = Record<string, OwnOrders>

/** Returns the player's real-money orders, by contest id. Practice orders never appear in the order books. */
export function useOwnOrders(): Record<string, OwnOrdersByBook> {
  return useOwnOrdersView(ownOrders => ownOrders)
}

export function useOwnOrdersIn(contestId: Id): OwnOrdersByBook {
  return useOwnOrdersView(ownOrders => ownOrders[contestId])
}

function useOwnOrdersView<View extends object>(
  view: (ownOrders: Record<string, OwnOrdersByBook>) => View | undefined,
) {
  const select = ({ FOR_MONEY }: PortfolioBooks) => view(ownOrdersIn(FOR_MONEY)) ?? NO_BOOKS
  return useAccountQuery({ ...portfolioQuery, select }).data ?? NO_BOOKS
}

export function ownOrdersOn(hash: OrderContextHash, ownOrders: OwnOrdersByBook): OwnOrders {
  return ownOrders[orderBookKey(hash)] ?? NO_ORDERS
}

/**
 * Subtracts the player's own orders from the levels of an order book, because players can't trade with
 * themselves.
 */
export function subtractOwnOrders<Each extends Level>(
  levels: Each[],
  ownOrders: OwnOrder[] = [],
): Each[] {
  if (ownOrders.length === 0) return levels
  const dollars = new Map<number, number>()
  for (const { price, open_amt = 0 } of ownOrders) {
    const cents = priceInCents(price)
    dollars.set(cents, (dollars.get(cents) ?? 0) + open_amt)
  }
  return levels
    .map(level => ({ ...level, size: level.size - (dollars.get(priceInCents(level.price)) ?? 0) }))
    .filter(({ size }) => size > FLOAT_SLACK)
}

const NO_BOOKS = {}
const NO_ORDERS: OwnOrders = { offers: [], bids: [] }

/** Cached, because each game on a board needs the orders. */
const cache = new WeakMap<PortfolioBook, Record<string, OwnOrdersByBook>>()

export function ownOrdersIn(book: PortfolioBook): Record<string, OwnOrdersByBook> {
  const ownOrders = cache.get(book) ?? groupOwnOrders(Object.values(book))
  cache.set(book, ownOrders)
  return ownOrders
}

/**
 * Groups the player's orders by contest and order book. An order to buy an outcome is also an offer of the
 * opposite outcome, and an order to sell it is a bid for the opposite one.
 */
function groupOwnOrders(entries: PortfolioEntry[]): Record<string, OwnOrdersByBook> {
  const ownOrders: Record<string, OwnOrdersByBook> = {}
  const add = (as: keyof OwnOrders, hash: OrderContextHash, price: number, contracts: number) => {
    const { contestId } = parseOutcomeKey(hash)
    const key = orderBookKey(hash)
    const orders = ownOrders[contestId]?.[key] ?? { offers: [], bids: [] }
    orders[as].push({ price, open_amt: roundToCents(contracts * price) })
    ownOrders[contestId] = { ...ownOrders[contestId], [key]: orders }
  }
  for (const entry of entries) {
    const { order_context_hash: hash, resting_buy_orders = [], resting_sell_orders = [] } = entry
    const opposite = oppositeContextHash(hash)
    for (const { price, open_amt = 0 } of resting_buy_orders.filter(isOnOrderBook)) {
      add('bids', hash, price, open_amt / price)
      if (opposite) add('offers', opposite, oppositePrice(price), open_amt / price)
    }
    for (const { price, open_amt: contracts = 0 } of resting_sell_orders) {
      add('offers', hash, price, contracts)
      if (opposite) add('bids', opposite, oppositePrice(price), contracts)
    }
  }
  return ownOrders
}
