import {
  type ContestType,
  getOrderActivity,
  getPortfolioHistoryV2,
  type Id,
  type MarketType,
  type OrderContextHash,
  type PortfolioEntry,
} from '@quorvex/api'
import { readSportsEvent } from '@quorvex/exchange/board'
import { narrateOutcome, readBooks } from '@quorvex/exchange/books'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { gameStatus } from '@quorvex/exchange/schedule'
import { type Trace, UnheardAnswer } from '@quorvex/frame/writes'
import { useChallengeIntent } from '../challenges/useChallengeIntent'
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

const DAY_MS = 86_400_000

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
  traces: async (trail, { known = [] }) => {
    const books = await readBooks()
    const entry = books[trail.unit][trail.hash] ?? (await settledEntry(trail))
    const orderIds = buysIn(entry).filter(id => !known.includes(orderName(id)))
    const traces = (await Promise.all(orderIds.map(id => traceOf(id, trail, entry)))).flat()
    if (traces.length === 0 && (await isOver(trail.hash))) {
      throw new UnheardAnswer(ORDER_WORDS.unclear)
    }
    return traces
  },
}

/** A game that is over leaves the books, and what never filled leaves no history. */
async function isOver(hash: OrderContextHash): Promise<boolean> {
  const { contestId, contestType } = readOutcomeKey(hash)
  const contest = await readSportsEvent(contestId, contestType as ContestType)
  return gameStatus(contest ?? undefined).final
}

/** Once its game is over, the history tells of it. */
async function settledEntry({ unit, hash }: BuyTrail): Promise<PortfolioEntry | undefined> {
  const dayFromNow = (days: number) => new Date(Date.now() + days * DAY_MS).toISOString()
  const window = { from: dayFromNow(-1), to: dayFromNow(1) }
  const { entries = [] } = await getPortfolioHistoryV2({ market_type: unit, ...window, limit: 100 })
  return entries.find(({ order_context_hash }) => order_context_hash === hash)
}

function buysIn(entry: PortfolioEntry | undefined): Id[] {
  const { resting_buy_orders = [], closed_buy_orders = [], positions = [] } = entry ?? {}
  const sent = entry?.h2h_challenges?.filter(({ direction }) => direction === 'sent') ?? []
  const orders = [...resting_buy_orders, ...closed_buy_orders, ...positions, ...sent]
  return [...new Set(orders.flatMap(({ order_id }) => order_id ?? []).map(String))]
}

/** The books don't tell what an order was when it was placed; its own story does. */
async function traceOf(
  orderId: Id,
  { hash, price, amount, opponentId }: BuyTrail,
  entry: PortfolioEntry | undefined,
): Promise<Trace<Placed>[]> {
  const { order, activity = [] } = await getOrderActivity(orderId)
  const isAlike =
    order !== undefined &&
    isSameAmount(order.price, price) &&
    isSameAmount(order.initial_amt, amount) &&
    isSameId(order.h2h_id, opponentId)
  if (!isAlike) return []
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
