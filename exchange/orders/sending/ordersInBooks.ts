import type { Id, MarketType, OrderContextHash, PortfolioEntry } from '@quorvex/api'
import type { PortfolioBooks } from '@quorvex/exchange/books'

/** What was sent, as far as it takes to find it in the player's books. */
export type Sought =
  | { kind: 'buy' | 'sale'; hash: OrderContextHash; unit: MarketType }
  /** A challenge that the player took on. */
  | { kind: 'acceptance'; orderId: Id }
  /** A parlay that the player offers. */
  | { kind: 'parlay' }
  /** A stake in somebody's parlay. */
  | { kind: 'parlayStake'; hash: OrderContextHash }

/** What only such an order leaves in the books: no two of them leave the same. */
type Trace = {
  name: string
  entry: PortfolioEntry
  orderId?: Id
}

/** The names of all that the books show already: an order that is sent now will add to them. */
export function tracesIn(books: PortfolioBooks, sought: Sought): string[] {
  return findTraces(books, sought).map(({ name }) => name)
}

/** The order itself, once the books show one that they didn't before. */
export function newTrace(
  books: PortfolioBooks,
  sought: Sought,
  known: string[],
): Trace | undefined {
  return findTraces(books, sought).find(({ name }) => !known.includes(name))
}

function findTraces({ FOR_MONEY, FREE }: PortfolioBooks, sought: Sought): Trace[] {
  switch (sought.kind) {
    case 'buy':
    case 'sale': {
      const entry = (sought.unit === 'FREE' ? FREE : FOR_MONEY)[sought.hash]
      if (!entry) return []
      return sought.kind === 'buy' ? buysIn(entry) : salesIn(entry)
    }
    case 'acceptance':
      return [...Object.values(FOR_MONEY), ...Object.values(FREE)]
        .flatMap(entry => fillsIn(entry))
        .filter(({ orderId }) => String(orderId) === String(sought.orderId))
    case 'parlay':
      return Object.values(FOR_MONEY)
        .filter(({ parlay }) => parlay !== undefined)
        .map(entry => ({ name: entry.order_context_hash, entry }))
    case 'parlayStake': {
      const entry = FOR_MONEY[sought.hash] ?? FREE[sought.hash]
      const staked = entry?.parlay_positions?.reduce((sum, { stake }) => sum + stake, 0)
      return entry && staked ? [{ name: `staked ${staked}`, entry }] : []
    }
  }
}

function buysIn(entry: PortfolioEntry): Trace[] {
  const { resting_buy_orders = [], closed_buy_orders = [], h2h_challenges = [] } = entry
  const orders = [...resting_buy_orders, ...closed_buy_orders, ...h2h_challenges]
  return [...orders.flatMap(({ order_id }) => traceOf(entry, order_id)), ...fillsIn(entry)]
}

function fillsIn(entry: PortfolioEntry): Trace[] {
  return (entry.positions ?? []).flatMap(({ order_id }) => traceOf(entry, order_id))
}

/** A sale that has filled leaves no order, but its cash. */
function salesIn(entry: PortfolioEntry): Trace[] {
  const { resting_sell_orders = [], cash_from_sales = 0 } = entry
  const resting = resting_sell_orders.flatMap(({ order_id }) => traceOf(entry, order_id))
  return cash_from_sales > 0 ? [...resting, { name: `sold ${cash_from_sales}`, entry }] : resting
}

function traceOf(entry: PortfolioEntry, orderId: Id | undefined): Trace[] {
  return orderId === undefined ? [] : [{ name: `order ${orderId}`, entry, orderId }]
}
