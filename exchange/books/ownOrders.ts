import type { Id, OrderContextHash, PortfolioEntry, RestingOrder } from '@quorvex/api'
import { centsOf, FLOAT_SLACK, oppositePrice, toCents } from '@quorvex/exchange/money'
import { bookKey, oppositeContextHash, readOutcomeKey } from '@quorvex/exchange/outcomes'
import { useAccountQuery } from '@quorvex/frame/player'
import { isOnBook } from './parts'
import type { PortfolioBook, PortfolioBooks } from './portfolioBooks'
import { booksQuery } from './usePortfolio'

type Level = { price: number; size: number }

/** Dollars of the player's own that stand in an outcome's order book. */
type OwnOrder = Pick<RestingOrder, 'price' | 'open_amt'>

/** What a buy of the outcome would meet of them, and what a sale would. */
export type OwnOrders = { offers: OwnOrder[]; bids: OwnOrder[] }

/** Those in one contest, by `bookKey`. */
export type OwnInContest = Record<string, OwnOrders>

/** By contest. Order books are for real money alone. */
export function useOwnOrders(): Record<string, OwnInContest> {
  return useOwn(own => own)
}

export function useOwnOrdersIn(contestId: Id): OwnInContest {
  return useOwn(own => own[contestId])
}

function useOwn<View extends object>(
  view: (own: Record<string, OwnInContest>) => View | undefined,
) {
  const select = ({ FOR_MONEY }: PortfolioBooks) => view(ownOrdersIn(FOR_MONEY)) ?? NOWHERE
  return useAccountQuery({ ...booksQuery, select }).data ?? NOWHERE
}

export function ownOrdersOn(hash: OrderContextHash, own: OwnInContest): OwnOrders {
  return own[bookKey(hash)] ?? NONE
}

/** Takes the player's own orders off the levels of an order book: nobody trades with themselves. */
export function withoutOwn<Each extends Level>(levels: Each[], own: OwnOrder[] = []): Each[] {
  if (own.length === 0) return levels
  const dollars = new Map<number, number>()
  for (const { price, open_amt = 0 } of own) {
    const cents = centsOf(price)
    dollars.set(cents, (dollars.get(cents) ?? 0) + open_amt)
  }
  return levels
    .map(level => ({ ...level, size: level.size - (dollars.get(centsOf(level.price)) ?? 0) }))
    .filter(({ size }) => size > FLOAT_SLACK)
}

const NOWHERE = {}
const NONE: OwnOrders = { offers: [], bids: [] }

/** A board asks for each of its games: the book is gone through once for all of them. */
const known = new WeakMap<PortfolioBook, Record<string, OwnInContest>>()

export function ownOrdersIn(book: PortfolioBook): Record<string, OwnInContest> {
  const own = known.get(book) ?? addUp(Object.values(book))
  known.set(book, own)
  return own
}

/** A buy bids for its outcome and offers the opposite one. A sale does it the other way round. */
function addUp(entries: PortfolioEntry[]): Record<string, OwnInContest> {
  const own: Record<string, OwnInContest> = {}
  const add = (as: keyof OwnOrders, hash: OrderContextHash, price: number, contracts: number) => {
    const { contestId } = readOutcomeKey(hash)
    const key = bookKey(hash)
    const orders = own[contestId]?.[key] ?? { offers: [], bids: [] }
    orders[as].push({ price, open_amt: toCents(contracts * price) })
    own[contestId] = { ...own[contestId], [key]: orders }
  }
  for (const entry of entries) {
    const { order_context_hash: hash, resting_buy_orders = [], resting_sell_orders = [] } = entry
    const opposite = oppositeContextHash(hash)
    for (const { price, open_amt = 0 } of resting_buy_orders.filter(isOnBook)) {
      add('bids', hash, price, open_amt / price)
      if (opposite) add('offers', opposite, oppositePrice(price), open_amt / price)
    }
    for (const { price, open_amt: contracts = 0 } of resting_sell_orders) {
      add('offers', hash, price, contracts)
      if (opposite) add('bids', opposite, oppositePrice(price), contracts)
    }
  }
  return own
}
