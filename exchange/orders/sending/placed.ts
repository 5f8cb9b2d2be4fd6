import type { Id, PortfolioEntry, PortfolioParlay } from '@quorvex/api'
import type { PortfolioBooks } from '@quorvex/exchange/books'
import { centsOf } from '@quorvex/exchange/money'
import type { MoneyWrite } from '@quorvex/frame/writes'
import { formatMoney } from '@quorvex/ui'

/** What the service answers to an order that stands. Its calls differ in what they leave out. */
export type Placed = {
  order_context_hash?: string
  portfolio_entry?: PortfolioEntry | null
  order_context?: { order_ids?: Id[] }
  parlay?: PortfolioParlay
}

/** An order, a sale or a stake, as the player's records show it. */
export type OrderKind<Trail> = MoneyWrite<Trail, Placed> & {
  /** Its traces tell when they were left: nobody needs the books to know the new ones. */
  isDated?: true
  /** The names of those traces that the books show already. */
  knownIn: (books: PortfolioBooks, trail: Trail) => string[]
}

export const ORDER_WORDS = {
  noun: 'order',
  nothing: 'Your order didn’t get through. Nothing was spent.',
  unclear:
    'We couldn’t find out yet whether your order went through. Look in your portfolio before you send it again.',
}

/** Names the bet, and says what is known of it: "… · Comets to win — $20.00 filled, $5.00 waits". */
export function placedWords(words: string, answer: Placed): string {
  const { portfolio_entry: entry, order_context } = answer
  if (!entry?.title) return `${words}.`
  const [orderId] = order_context?.order_ids ?? []
  if (isChallenge(entry, orderId)) return `Your challenge was sent · ${entry.title}`
  const fate = orderId === undefined ? undefined : fateOf(entry, orderId)
  return [`${words} · ${entry.title}`, fate].filter(Boolean).join(' — ')
}

function fateOf(entry: PortfolioEntry, orderId: Id): string | undefined {
  const isIt = (order: { order_id?: Id }) => isSameId(order.order_id, orderId)
  const buy = entry.resting_buy_orders?.find(isIt)
  if (buy?.called_amt)
    return `${formatMoney(buy.called_amt)} filled, ${formatMoney(buy.open_amt ?? 0)} waits`
  if (buy || entry.resting_sell_orders?.some(isIt)) return 'it waits on the book'
  return entry.positions?.some(isIt) ? 'filled' : undefined
}

function isChallenge({ h2h_challenges = [] }: PortfolioEntry, orderId: Id | undefined) {
  return h2h_challenges.some(({ order_id }) => orderId !== undefined && isSameId(order_id, orderId))
}

/** What the service leaves out speaks against nothing. */
export function isSameAmount(told: number | undefined, sought: number): boolean {
  return told === undefined || centsOf(told) === centsOf(sought)
}

export function isSameId(told: Id | undefined, sought: Id | undefined): boolean {
  return String(told ?? '') === String(sought ?? '')
}

/** The names that the orders of an answer have among the traces. */
export function ordersNamedIn({ order_context }: Placed): string[] {
  return order_context?.order_ids?.map(orderName) ?? []
}

export function orderName(orderId: Id): string {
  return `order ${orderId}`
}
