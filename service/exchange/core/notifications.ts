import { isBlockedBetween, keepNews, type News, playerById } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import {
  type BuyOrder,
  exchangeIn,
  type MarketType,
  type Order,
  type OrderEvent,
  type Parlay,
  type Result,
  type SettledEntry,
} from '../state'
import { finalResult, holdingsOf, netResult } from './holdings'
import { isHouse } from './house'
import { opposite } from './markets/outcomes'
import { formatCents, formatMoney, heldSuffix } from './money'
import { parlayTitle } from './parlayNames'

/** Queues a notification for the player's inbox. `publish` sends it together with the other changes. */
function queueNotification(world: World, player_id: string, news: News) {
  if (!isHouse(player_id)) exchangeIn(world).changes.notifications.push({ player_id, news })
}

function linkTo({ order_id }: Order): News['link'] {
  return { pathname: '/portfolio/order/[id]', params: { id: order_id } }
}

/**
 * Notifies the player that a working order was filled, at least in part. The notification covers all fills
 * so far, because it replaces the unread one about earlier fills.
 */
export function notifyFill(world: World, order: Order) {
  const { owner, outcome, market_type, kind, order_id, events } = order
  if (isHouse(owner)) return
  const fills = events.filter(event => event.kind === (kind === 'buy' ? 'filled' : 'sale_filled'))
  const total = (of: (fill: OrderEvent) => number | undefined) =>
    fills.reduce((sum, fill) => sum + (of(fill) ?? 0), 0)
  const [amount, held] = [total(fill => fill.amount), total(fill => fill.held)]
  const price = total(({ price = 0, units = 0 }) => price * units) / total(fill => fill.units)
  queueNotification(world, owner, {
    title: `${kind === 'buy' ? 'Filled' : 'Sold'} · ${outcome.title}`,
    body: `${formatMoney(amount, market_type)} at ${formatCents(Math.round(price))}${heldSuffix(held, market_type)}`,
    category: 'trading.fills',
    link: linkTo(order),
    mergeKey: `fill:${order_id}`,
  })
}

/** Notifies the player that a working order ended without being cancelled by the player. */
export function notifyOrderEnd(world: World, order: Order, why: 'Expired' | 'Market closed') {
  const { owner, outcome, kind } = order
  queueNotification(world, owner, {
    title: `${why} · ${outcome.title}`,
    body:
      kind === 'buy'
        ? 'What was not filled is back in your balance.'
        : 'The contracts are back in your position.',
    category: 'trading.expiry',
    link: linkTo(order),
  })
}

const RESULT_TITLES = { win: 'Won', lose: 'Lost', draw: 'Push', traded: 'Settled' }

export function notifySettlement(world: World, entry: SettledEntry) {
  const { owner, outcome, market_type, settled, orders } = entry
  const [order] = orders
  if (!order || holdingsOf(entry).every(({ bought }) => bought === 0)) return
  const net = netResult(entry)
  const isGainLost = settled.result === 'draw' && holdingsOf(entry).some(({ gain }) => gain > 0)
  const unpaid = isGainLost ? ': no gain is paid without a result' : ''
  queueNotification(world, owner, {
    title: `${RESULT_TITLES[finalResult(entry)]} · ${outcome.title}`,
    body: `${resultText(net, market_type)}${unpaid}`,
    category: 'trading.settlement',
    link: linkTo(order),
  })
}

function resultText(net: number, market_type: MarketType): string {
  return `${net < 0 ? '−' : '+'}${formatMoney(net, market_type)}`
}

/** Notifies the owner that another player has taken part of the offer. */
export function notifyOfferTaken(world: World, parlay: Parlay, amount: number) {
  notifyAboutParlay(world, parlay, parlay.owner, {
    title: 'Taken',
    body: `${formatMoney(amount, parlay.market_type)} of your offer`,
    category: 'trading.fills',
  })
}

/** Notifies the owner that the part of the offer that nobody took was returned. */
export function notifyOfferReturned(world: World, parlay: Parlay, amount: number) {
  notifyAboutParlay(world, parlay, parlay.owner, {
    title: 'Expired',
    body: `The first game has started. ${formatMoney(amount, parlay.market_type)} of your offer is back in your balance.`,
    category: 'trading.expiry',
  })
}

export function notifyParlayResult(
  world: World,
  parlay: Parlay,
  player_id: string,
  result: Result,
  net: number,
) {
  notifyAboutParlay(world, parlay, player_id, {
    title: RESULT_TITLES[result],
    body: resultText(net, parlay.market_type),
    category: 'trading.settlement',
  })
}

function notifyAboutParlay(world: World, parlay: Parlay, player_id: string, news: News) {
  queueNotification(world, player_id, {
    ...news,
    title: `${news.title} · ${parlayTitle(parlay)}`,
    link: { pathname: '/portfolio/parlay/[id]', params: { id: parlay.parlay_id } },
  })
}

/**
 * Notifies the sender or the receiver of a challenge about what the other player did. The body names the
 * outcome that the notified player gets. Nothing is sent if one of the two has blocked the other.
 */
export function notifyAboutChallenge(
  world: World,
  challenge: BuyOrder,
  to: 'sender' | 'receiver',
  what: string,
) {
  const { order_id, owner, opponent = '', outcome, status } = challenge
  const [player_id, other] = to === 'sender' ? [owner, opponent] : [opponent, owner]
  if (isBlockedBetween(playerById(world, player_id), playerById(world, other))) return
  const name = playerById(world, other).username || 'Another player'
  const about = `challenge:${order_id}`
  // Notifications about an accepted challenge stay in both inboxes, even if
  // one player blocks the other later.
  const isRunning = status === 'filled'
  if (isRunning) keepNews(about, playerById(world, other))
  queueNotification(world, player_id, {
    title: `${name} ${what}`,
    body: (to === 'sender' ? outcome : opposite(outcome)).title,
    category: 'trading.challenges',
    // The challenge is an order of the sender, who can follow it on the order's page.
    link: to === 'sender' && isRunning ? linkTo(challenge) : { pathname: '/h2h' },
    // Replaces an unread notification about the same challenge, which may still ask for an answer.
    mergeKey: about,
    causedBy: isRunning ? undefined : other,
  })
}
