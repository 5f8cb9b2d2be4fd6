/*
 * Builds the records that show an order to its owner and to other players. For the owner, the
 * order is looked up by id, matched with the entry that holds it, and joined with its history and
 * contest. A shared order takes a separate path that needs no entry and may yield nothing. Both
 * paths add up the order's fill events to find how many units it bought.
 */
import { type Competitor, type Contest, imageOf, isOpen, scoreOf } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import { findEntry } from '../core/holdings'
import { fromHundredths } from '../core/money'
import { type BuyOrder, type Entry, exchangeIn, type Order } from '../state'
import { orderHistoryOf } from './orderHistory'
import { entryRecord } from './portfolio'

/** Returns an order with its history, its position and its contest. */
export function orderActivity(world: World, player_id: string, order_id: string) {
  const asked = exchangeIn(world).orders.get(order_id)
  // Another player's order leaves `entry` undefined, so it gives the same 404 as an id that
  // doesn't exist.
  const entry = asked?.owner === player_id ? entryOfOrder(world, asked) : undefined
  const order = asked?.kind === 'sale' ? entry && purchaseBehindSale(entry) : asked
  if (!order || !entry) throw new Refusal(404, 'Order not found.')
  return {
    requested_order_id: order_id,
    order: orderRecord(world, order, entry),
    entry: entry.settled ? null : entryRecord(world, entry),
    activity: orderHistoryOf(world, order, entry),
    contest: contestRecord(world, entry.outcome.pair.contest),
  }
}

/**
 * Looks among the current entries first, then in the owner's history, where the entry is
 * recognised by holding this very order object.
 */
function entryOfOrder(world: World, order: Order): Entry | undefined {
  const { owner, market_type, outcome } = order
  return (
    findEntry(world, owner, market_type, outcome.key) ??
    exchangeIn(world)
      .history.get(owner)
      ?.find(entry => entry.orders.includes(order))
  )
}

/**
 * Returns the order that bought the contracts of a sale. The app shows the sale as part of that order.
 * Challenges are skipped, because their contracts can't be sold.
 */
function purchaseBehindSale({ orders }: Entry): BuyOrder | undefined {
  return orders.find(
    (order): order is BuyOrder => order.kind === 'buy' && !order.opponent && order.spent > 0,
  )
}

export function orderRecord(world: World, order: BuyOrder, { settled }: Entry) {
  const { outcome, opponent, expires_at, spent } = order
  return {
    order_id: order.order_id,
    order_type: order.order_type,
    ...(opponent && { h2h: true, h2h_id: opponent }),
    status: order.status,
    cancel_type: order.cancel_type,
    price: fromHundredths(order.price),
    probability: fromHundredths(order.price),
    initial_amt: fromHundredths(order.stake),
    called_amt: fromHundredths(spent),
    open_amt: fromHundredths(order.open),
    expire_datetime: expires_at && world.clock.iso(expires_at),
    title: outcome.title,
    market_description: outcome.pair.definition.description,
    market_type: order.market_type,
    positions:
      spent > 0
        ? [
            {
              result_ind: settled?.result,
              stake: fromHundredths(spent),
              winnings: fromHundredths(unitsOf(order)),
            },
          ]
        : [],
  }
}

/**
 * Returns what other players see of a shared order. Until the game is over they see the offer, which they
 * can copy. After that they only see what was bought. Challenges are private to their two players.
 */
export function sharedOrder(order: Order) {
  const { outcome, price, kind } = order
  const canCopy = isOpen(outcome.pair.contest)
  // A working buy counts as 0 even if partly filled, so the whole offer is shown. A buy cancelled
  // after a partial fill stays visible with the units it got.
  const bought = kind === 'buy' && order.status !== 'working' ? unitsOf(order) : 0
  const isGone = bought === 0 && (order.status === 'cancelled' || !canCopy)
  if (isGone || (kind === 'buy' && order.opponent !== undefined)) return undefined
  // The units that the full stake would buy: 2,000 cents at 30¢ give 6,666.67, rounded below to
  // 6,667.
  const offered = kind === 'buy' ? (100 * order.stake) / price : order.units
  return {
    title: outcome.title,
    probability: fromHundredths(price),
    buy_sell_ind: kind === 'buy' ? 'buy' : 'sell',
    potential_winnings: fromHundredths(bought || Math.round(offered)),
    ...(canCopy && { order_context_hash: outcome.key }),
    side: outcome.side,
    market_description: outcome.pair.definition.description,
    contest_title: outcome.pair.contest.title,
  }
}

/**
 * Only meant for buys. The `sale_placed` event of a sale carries units too, so adding up a sale
 * would count its filled units twice. Events without units, such as `placed`, add nothing.
 */
function unitsOf({ events }: Order): number {
  return events.reduce((sum, event) => sum + (event.units ?? 0), 0)
}

function contestRecord(world: World, contest: Contest) {
  const { contest_id, contest_type, title, status, competitors } = contest
  // Competitors and scores are both read as away first, then home. A tournament gets neither side,
  // so both fields end up undefined.
  const [away, home] = contest_type === 'tournament' ? [] : competitors
  const [awayScore, homeScore] = scoreOf(contest)
  const side = (competitor: Competitor | undefined, score: number) =>
    competitor && {
      name: competitor.name,
      abbr: competitor.abbr,
      image: imageOf(competitor),
      score,
    }
  return {
    contest_id,
    contest_type,
    title,
    status,
    scheduled_datetime: world.clock.iso(contest.starts_at),
    away: side(away, awayScore),
    home: side(home, homeScore),
  }
}
