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

/** News for the inboxes of players who may be looking elsewhere. It goes out with the rest. */
function notice(world: World, player_id: string, news: News) {
  if (!isHouse(player_id)) exchangeIn(world).changes.notices.push({ player_id, news })
}

function linkTo({ order_id }: Order): News['link'] {
  return { pathname: '/portfolio/order/[id]', params: { id: order_id } }
}

/** A working order has just filled, or a part of it. The latest notice stands for those before: it tells of all parts. */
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

/** A working order has ended, and not by its player's hand. */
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

/** Somebody else has staked on the player's offer. */
export function noticeTaken(world: World, parlay: Parlay, amount: number) {
  noticeParlay(world, parlay, parlay.owner, {
    title: 'Taken',
    body: `${moneyText(amount, parlay.market_type)} of your offer`,
    category: 'trading.fills',
  })
}

/** What nobody took is back. */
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
 * Tells whoever sent a challenge, or was sent it, what the other has done, and which side is theirs. Players
 * who are apart hear nothing of each other.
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
  // One that runs stays news for both, also after one of them has blocked the other.
  const isRunning = status === 'filled'
  if (isRunning) keepNews(about, playerById(world, other))
  notice(world, player_id, {
    title: `${name} ${what}`,
    body: (to === 'sender' ? outcome : opposite(outcome)).title,
    category: 'trading.challenges',
    // The sender's order tells what became of it.
    link: to === 'sender' && isRunning ? linkTo(challenge) : { pathname: '/h2h' },
    // Nobody is called to a challenge that is gone.
    about,
    from: isRunning ? undefined : other,
  })
}
