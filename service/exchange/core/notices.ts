import { areApart, keepNews, type News, playerById } from '@quorvex/service/players'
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
import { endingOf, holdingsOf, resultOfTrading } from './holdings'
import { isHouse } from './house'
import { opposite } from './markets/outcomes'
import { centsText, heldText, moneyText } from './money'
import { parlayTitle } from './parlayNames'

/** Queues a notification for the player's inbox. `publish` sends it together with the other changes. */
function notice(world: World, player_id: string, news: News) {
  if (!isHouse(player_id)) exchangeIn(world).changes.notices.push({ player_id, news })
}

function linkTo({ order_id }: Order): News['link'] {
  return { pathname: '/portfolio/order/[id]', params: { id: order_id } }
}

/**
 * Notifies the player that a working order was filled, at least in part. The notification covers all fills
 * so far, because it replaces the unread one about earlier fills.
 */
export function noticeFill(world: World, order: Order) {
  const { owner, outcome, market_type, kind, order_id, events } = order
  if (isHouse(owner)) return
  const fills = events.filter(event => event.kind === (kind === 'buy' ? 'filled' : 'sale_filled'))
  const total = (of: (fill: OrderEvent) => number | undefined) =>
    fills.reduce((sum, fill) => sum + (of(fill) ?? 0), 0)
  const [amount, held] = [total(fill => fill.amount), total(fill => fill.held)]
  const price = total(({ price = 0, units = 0 }) => price * units) / total(fill => fill.units)
  notice(world, owner, {
    title: `${kind === 'buy' ? 'Filled' : 'Sold'} · ${outcome.title}`,
    body: `${moneyText(amount, market_type)} at ${centsText(Math.round(price))}${heldText(held, market_type)}`,
    category: 'trading.fills',
    link: linkTo(order),
    about: `fill:${order_id}`,
  })
}

/** Notifies the player that a working order ended without being cancelled by the player. */
export function noticeEnd(world: World, order: Order, why: 'Expired' | 'Market closed') {
  const { owner, outcome, kind } = order
  notice(world, owner, {
    title: `${why} · ${outcome.title}`,
    body:
      kind === 'buy'
        ? 'What was not filled is back in your balance.'
        : 'The contracts are back in your position.',
    category: 'trading.expiry',
    link: linkTo(order),
  })
}

const ENDINGS = { win: 'Won', lose: 'Lost', draw: 'Push', traded: 'Settled' }

export function noticeSettlement(world: World, entry: SettledEntry) {
  const { owner, outcome, market_type, settled, orders } = entry
  const [order] = orders
  if (!order || holdingsOf(entry).every(({ bought }) => bought === 0)) return
  const net = resultOfTrading(entry)
  const isGainLost = settled.result === 'draw' && holdingsOf(entry).some(({ gain }) => gain > 0)
  const unpaid = isGainLost ? ': no gain is paid without a result' : ''
  notice(world, owner, {
    title: `${ENDINGS[endingOf(entry)]} · ${outcome.title}`,
    body: `${resultText(net, market_type)}${unpaid}`,
    category: 'trading.settlement',
    link: linkTo(order),
  })
}

function resultText(net: number, market_type: MarketType): string {
  return `${net < 0 ? '−' : '+'}${moneyText(net, market_type)}`
}

/** Notifies the owner that another player has taken part of the offer. */
export function noticeTaken(world: World, parlay: Parlay, amount: number) {
  noticeParlay(world, parlay, parlay.owner, {
    title: 'Taken',
    body: `${moneyText(amount, parlay.market_type)} of your offer`,
    category: 'trading.fills',
  })
}

/** Notifies the owner that the part of the offer that nobody took was returned. */
export function noticeUntaken(world: World, parlay: Parlay, amount: number) {
  noticeParlay(world, parlay, parlay.owner, {
    title: 'Expired',
    body: `The first game has started. ${moneyText(amount, parlay.market_type)} of your offer is back in your balance.`,
    category: 'trading.expiry',
  })
}

export function noticeParlayEnd(
  world: World,
  parlay: Parlay,
  player_id: string,
  result: Result,
  net: number,
) {
  noticeParlay(world, parlay, player_id, {
    title: ENDINGS[result],
    body: resultText(net, parlay.market_type),
    category: 'trading.settlement',
  })
}

function noticeParlay(world: World, parlay: Parlay, player_id: string, news: News) {
  notice(world, player_id, {
    ...news,
    title: `${news.title} · ${parlayTitle(parlay)}`,
    link: { pathname: '/portfolio/parlay/[id]', params: { id: parlay.parlay_id } },
  })
}

/**
 * Notifies the sender or the receiver of a challenge about what the other player did. The body names the
 * outcome that the notified player gets. Nothing is sent if one of the two has blocked the other.
 */
export function noticeChallenge(
  world: World,
  challenge: BuyOrder,
  to: 'sender' | 'receiver',
  what: string,
) {
  const { order_id, owner, opponent = '', outcome, status } = challenge
  const [player_id, other] = to === 'sender' ? [owner, opponent] : [opponent, owner]
  if (areApart(playerById(world, player_id), playerById(world, other))) return
  const name = playerById(world, other).username || 'Another player'
  const about = `challenge:${order_id}`
  // Notifications about an accepted challenge stay in both inboxes, even if
  // one player blocks the other later.
  const isRunning = status === 'filled'
  if (isRunning) keepNews(about, playerById(world, other))
  notice(world, player_id, {
    title: `${name} ${what}`,
    body: (to === 'sender' ? outcome : opposite(outcome)).title,
    category: 'trading.challenges',
    // The challenge is an order of the sender, who can follow it on the order's page.
    link: to === 'sender' && isRunning ? linkTo(challenge) : { pathname: '/h2h' },
    // Replaces an unread notification about the same challenge, which may still ask for an answer.
    about,
    from: isRunning ? undefined : other,
  })
}
