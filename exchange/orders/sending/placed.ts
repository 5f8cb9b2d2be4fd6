import {
  getOrderActivity,
  type Id,
  type OrderActivity,
  type PortfolioEntry,
  type PortfolioParlay,
} from '@quorvex/api'
import type { PortfolioBooks } from '@quorvex/exchange/books'
import { centsOf } from '@quorvex/exchange/money'
import type { MoneyWrite } from '@quorvex/frame/writes'
import { within } from '@quorvex/platform/pause'
import { formatMoney } from '@quorvex/ui'
import { type OrderSide, outcomeOf } from '../outcome/orderOutcome'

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

const LONGEST_READ_MS = 3_000

/** Names the bet, and says what became of the order: "… · Comets to win — $20.00 filled, $5.00 waits". */
export async function placedWords(words: string, side: OrderSide, answer: Placed): Promise<string> {
  const { portfolio_entry: entry, order_context } = answer
  const [orderId] = order_context?.order_ids ?? []
  if (entry && isChallenge(entry, orderId)) {
    return ['Your challenge was sent', entry.title].filter(Boolean).join(' · ')
  }
  // That it was placed is told all the same, and soon.
  const reading = orderId && getOrderActivity(orderId).catch(() => undefined)
  const story = reading ? await within(LONGEST_READ_MS, reading) : undefined
  // Once its game is over it has no entry any more.
  const title = entry?.title ?? story?.order?.title
  if (!title) return `${words}.`
  const fate = fateOf(story, String(orderId), side)
  return [`${words} · ${title}`, fate].filter(Boolean).join(' — ')
}

function fateOf(story: OrderActivity | undefined, orderId: string, side: OrderSide) {
  const seen = { orderId, side, hasSettled: true, hasTimedOut: true }
  const { kind, ending, filledAmount, restingAmount } = outcomeOf(story, seen)
  const done = side === 'sell' ? 'sold' : 'filled'
  switch (kind) {
    case 'filled':
      return done
    case 'partial':
      if (ending) return `partly ${done}, the rest ${ENDED[ending]}`
      return side === 'sell'
        ? 'partly sold, the rest waits'
        : `${formatMoney(filledAmount)} filled, ${formatMoney(restingAmount)} waits`
    case 'resting':
      return 'it waits on the book'
    default:
      return ending && `it ${ENDED[ending]}`
  }
}

const ENDED = { expired: 'expired', cancelled: 'was cancelled' }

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
