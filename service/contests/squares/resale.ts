import { formatMoney } from '@quorvex/service/exchange'
import { isOpen } from '@quorvex/service/sports'
import { purseOf, Refusal, type World } from '@quorvex/service/world'
import { engagementsVisibleTo } from '../core/access'
import type { Engagement } from '../core/engagement'
import { findOrCreateEntry } from '../core/entries'
import { purseFor, totalPaid } from '../core/money'
import {
  type Board,
  boardOf,
  canBuy,
  checkBuyer,
  type Offer,
  removeInvalidOffers,
  type Square,
  squareById,
} from './board'
import { notifyPlayer, pushBoard } from './notifications'
import { payPlayedPeriods } from './periods'

/** Offers to sell the player's own square ("ask"), or to buy somebody else's ("bid"). No money moves yet. */
export function postOffer(
  world: World,
  engagement: Engagement,
  player_id: string,
  { square_id, type, cents }: { square_id: string; type: Offer['type']; cents: number },
) {
  const board = requireTradable(world, engagement)
  const square = squareById(board, square_id)
  if (!square.holding) throw new Refusal(409, 'This square has no owner.')
  const isHolder = square.holding.player_id === player_id
  if (type === 'ask' && !isHolder) throw new Refusal(409, 'That square isn’t yours to sell.')
  if (type === 'bid' && isHolder) throw new Refusal(409, 'You hold that square already.')
  if (cents === 0) throw new Refusal(400, 'An offer needs an amount above zero.')
  if (board.offers.some(each => each.square === square && each.player_id === player_id)) {
    throw new Refusal(409, 'You have an offer on this square already.')
  }
  if (type === 'bid') checkBuyer(world, engagement, player_id, cents)
  board.offers.push({ offer_id: world.newId(), square, player_id, type, cents })
  pushBoard(world, engagement, {})
}

export function cancelOffer(world: World, player_id: string, offer_id: string) {
  const { engagement, board, offer } = offerById(world, offer_id, player_id)
  if (offer.player_id !== player_id) throw new Refusal(404, 'That offer is gone.')
  board.offers.splice(board.offers.indexOf(offer), 1)
  pushBoard(world, engagement, {})
}

/** Sells a square. The buyer pays its holder, and gets what the square wins from now on. */
export function acceptOffer(world: World, player_id: string, offer_id: string) {
  const { engagement, board, offer } = offerById(world, offer_id, player_id)
  requireTradable(world, engagement)
  const { square, cents, type } = offer
  const holder = square.holding?.player_id
  const seller = type === 'ask' ? offer.player_id : player_id
  if (offer.player_id === player_id) throw new Refusal(409, 'That’s your own offer.')
  if (holder !== seller) {
    throw new Refusal(409, 'That square isn’t yours to sell.')
  }
  const buyer = type === 'ask' ? player_id : offer.player_id
  if (type === 'ask') checkBuyer(world, engagement, buyer, cents)
  else if (!canBuy(world, engagement, buyer, cents)) {
    throw new Refusal(409, 'The player who offered this can’t buy the square any more.')
  }
  if (holdsAllOthers(board, square, buyer)) {
    throw new Refusal(409, 'One player would hold every square, with nobody left to play against.')
  }
  const purse = purseFor(engagement, false)
  const why = `Square resold: ${engagement.title}`
  world.ledger.move(purseOf(buyer, purse), purseOf(holder, purse), cents, why)
  transferSquare(world, engagement, square, { buyer, cents })
  square.lastTrade = cents
  removeInvalidOffers(board, square, buyer)
  pushBoard(world, engagement, { squares: [square] })
  const price = formatMoney(cents, engagement.market_type)
  const body =
    type === 'ask'
      ? `Your square was sold for ${price}.`
      : `Your bid of ${price} was accepted: the square is yours.`
  notifyPlayer(world, engagement, offer.player_id, { body })
}

/**
 * Gives the square to the buyer, together with the payments made for it in the auction. If they are
 * refunded later, the money goes to the balance that the buyer paid from. The seller may have used
 * another one, such as promotional funds.
 */
function transferSquare(
  world: World,
  engagement: Engagement,
  square: Square,
  { buyer, cents }: { buyer: string; cents: number },
) {
  const { holding } = square
  const seller = engagement.entries.get(holding?.player_id ?? '')
  if (!holding || !seller) return
  const entry = findOrCreateEntry(world, engagement, buyer)
  seller.payments = seller.payments.filter(payment => !holding.payments.includes(payment))
  const purse = purseFor(engagement, false)
  const payments = holding.payments.map(payment => ({ ...payment, purse }))
  entry.payments.push(...payments)
  const gain = cents - totalPaid(holding)
  seller.resaleProfit = (seller.resaleProfit ?? 0) + gain
  entry.resaleProfit = (entry.resaleProfit ?? 0) - gain
  square.holding = { ...holding, player_id: buyer, payments }
}

/** Whether the buyer holds all other squares already. */
function holdsAllOthers({ squares }: Board, square: Square, buyer: string): boolean {
  return squares.every(each => each === square || !each.holding || each.holding.player_id === buyer)
}

/**
 * Returns the board if its squares can be traded now. Pays all finished periods first and refuses after the
 * end of the game, so that nobody trades a square whose result is known.
 */
function requireTradable(world: World, engagement: Engagement): Board {
  payPlayedPeriods(world, engagement)
  const board = boardOf(engagement)
  const { status } = engagement
  const isPlayed = (status === 'open' || status === 'locked') && isOpen(board.contest)
  if (!board.allowsResale) throw new Refusal(409, 'Squares aren’t traded on this board.')
  if (!board.digits || !isPlayed) throw new Refusal(409, 'This board isn’t trading now.')
  return board
}

function offerById(world: World, offer_id: string, player_id: string) {
  for (const engagement of engagementsVisibleTo(world, player_id)) {
    if (engagement.kind.type !== 'squares') continue
    const board = boardOf(engagement)
    const offer = board.offers.find(each => each.offer_id === offer_id)
    if (offer) return { engagement, board, offer }
  }
  throw new Refusal(404, 'That offer is gone.')
}
