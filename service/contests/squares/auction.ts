/*
 * Runs both ways of selling the squares of a board. On an open board `buy` changes the holder at
 * once; on a sealed board `bid` collects bids until `close` sells each square. Payments travel
 * with the holding or bid that they paid for, so that whoever loses out gets back exactly those
 * payments. Both ways make their checks before they take money, so that a refused basket changes
 * nothing.
 */
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement, Payment } from '../core/engagement'
import { findOrCreateEntry, refuseIfFull, requireEntry, requireOpenEntries } from '../core/entries'
import { pay, purseFor, refund, requireFunds } from '../core/money'
import { cancel } from '../core/stages'
import {
  type Board,
  boardOf,
  drawDigits,
  refuseOverHalf,
  removeInvalidOffers,
  type SealedBid,
  type Square,
  squareById,
} from './board'
import { notifyPlayer, pushBoard } from './notifications'
import { followGame } from './periods'

/** The smallest raise over the current bid, in cents. */
const MIN_RAISE = 50

/**
 * `amount` is in cents and is the full price offered for the square, even when it raises an
 * earlier bid.
 */
export type SquareBid = { square_v2_id: string; amount: number }

/**
 * Buys squares with live bidding: the highest bidder holds the square at once, and the previous holder is
 * refunded. If somebody else was faster on one square of the basket, none is bought.
 */
export function buy(
  world: World,
  engagement: Engagement,
  player_id: string,
  { wanted, promo = false }: { wanted: SquareBid[]; promo?: boolean },
) {
  const board = boardOf(engagement)
  if (board.isSealed) throw new Refusal(409, 'Bids are sealed on this board.')
  const basket = basketOf(engagement, board, wanted)
  // Checks the whole basket before the second loop changes anything. With both in one loop, a
  // refusal at the third square would leave two already bought.
  for (const { square, cents } of basket) {
    const { holding } = square
    if (holding?.player_id === player_id) throw new Refusal(409, 'You hold that square already.')
    // The holder bought this square from another player. That money went to the seller, so the pot couldn't
    // refund it if the holder were outbid.
    if (square.lastTrade !== undefined) throw new Refusal(409, 'That square has been resold.')
    // A square held for 500 cents costs at least 550, so 549 is refused. A free square costs at
    // least `minBid`. The price is checked again here because it may have risen since the player
    // saw the board.
    if (cents < (holding ? holding.cents + MIN_RAISE : board.minBid)) {
      throw new Refusal(409, 'Somebody was faster. Look at the prices again.')
    }
  }
  refuseIfFull(engagement, player_id)
  // Squares that the player already holds were refused above, so the length of the basket is the
  // number of squares to be added.
  refuseOverHalf(board, player_id, basket.length)
  const purse = purseFor(engagement, promo)
  requireFunds(world, player_id, purse, totalOf(basket))

  const entry = findOrCreateEntry(world, engagement, player_id)
  // Notes the previous holders now, because the loop below overwrites `holding`.
  const outbid = basket.flatMap(({ square }) =>
    square.holding ? [{ square, player_id: square.holding.player_id }] : [],
  )
  for (const { square, cents } of basket) {
    // Must come before the new holding is set, since it reads the old one to know whom to refund.
    if (square.holding) returnHolding(world, engagement, board, square)
    const payments = pay(world, engagement, entry, { purse, cents })
    // Keeps the payments with the square, so that they can be refunded if this holder is outbid.
    square.holding = { player_id, cents, payments }
    // A player who wins a square back is no longer listed as outbid on it.
    board.outbidSquares.get(player_id)?.delete(square)
    removeInvalidOffers(board, square, player_id)
  }
  const squares = basket.map(({ square }) => square)
  pushBoard(world, engagement, { squares, outbid })
  // The set gives one message to a player who lost several squares of this basket.
  for (const loser of new Set(outbid.map(each => each.player_id))) {
    const body = 'You were outbid. What you had bid is back in your balance.'
    notifyPlayer(world, engagement, loser, {
      body,
      mergeKey: `outbid:${engagement.engagement_key}`,
    })
  }
}

/** Places sealed bids. Their money is taken at once. Raising a bid takes only the difference. */
export function bid(
  world: World,
  engagement: Engagement,
  player_id: string,
  { wanted, promo = false }: { wanted: SquareBid[]; promo?: boolean },
) {
  const board = boardOf(engagement)
  if (!board.isSealed) throw new Refusal(409, 'Bids are open on this board.')
  // Pairs each item with the player's bid on the same square, if there is one. As that bid is then
  // raised and not added again, a player has at most one bid per square.
  const basket = basketOf(engagement, board, wanted).map(item => ({
    ...item,
    earlierBid: board.bids.find(
      each => each.player_id === player_id && each.square === item.square,
    ),
  }))
  for (const { cents, earlierBid } of basket) {
    // An equal amount is allowed. It counts as a raise of 0.
    if (earlierBid && cents < earlierBid.cents)
      throw new Refusal(409, 'A sealed bid can’t be lowered.')
    if (cents < board.minBid) throw new Refusal(409, 'That’s less than a square costs.')
  }
  const standing = board.bids.filter(each => each.player_id === player_id).length
  refuseIfFull(engagement, player_id)
  // Raised bids are already in `standing`. With 3 bids standing and a basket of one raise and one
  // new square, the count is 3 + 1 = 4.
  refuseOverHalf(board, player_id, standing + basket.filter(({ earlierBid }) => !earlierBid).length)
  // Raising a bid from 300 to 500 costs 200, and a new bid of 500 costs 500. The player needs
  // funds only for the sum of these differences.
  const raises = basket.map(({ cents, earlierBid }) => ({
    cents: cents - (earlierBid?.cents ?? 0),
  }))
  const purse = purseFor(engagement, promo)
  requireFunds(world, player_id, purse, totalOf(raises))

  const entry = findOrCreateEntry(world, engagement, player_id)
  // `raises` was mapped from `basket`, so the same index belongs to the same square.
  basket.forEach(({ square, cents, earlierBid }, index) => {
    const paid = pay(world, engagement, entry, { purse, cents: raises[index]?.cents ?? 0 })
    // The bid is changed in place, so it keeps its `bid_id` and its position in the list. That
    // position decides ties: if A bids 300, B bids 500 and A then raises to 500, A wins. The new
    // payments are added to the old ones, so that a refund covers the whole 500.
    if (earlierBid)
      Object.assign(earlierBid, { cents, payments: [...earlierBid.payments, ...paid] })
    else board.bids.push({ bid_id: world.newId(), square, player_id, cents, payments: paid })
  })
  pushBoard(world, engagement, {})
}

export function withdrawBid(
  world: World,
  engagement: Engagement,
  player_id: string,
  bid_id: string,
) {
  requireOpenEntries(engagement)
  const board = boardOf(engagement)
  // Somebody else's bid gives the same 404 as one that doesn't exist.
  const found = board.bids.find(each => each.bid_id === bid_id && each.player_id === player_id)
  if (!found) throw new Refusal(404, 'That bid is gone.')
  // The bid has to be out of the list before the check below, or it would count as a reason to
  // stay.
  board.bids.splice(board.bids.indexOf(found), 1)
  refundPlayer(world, engagement, found)
  // A player without any bid or square leaves, which makes room for somebody else.
  const hasLeft = [...board.bids, ...board.squares.flatMap(({ holding }) => holding ?? [])].every(
    each => each.player_id !== player_id,
  )
  if (hasLeft) requireEntry(engagement, player_id).status = 'left'
  pushBoard(world, engagement, {})
}

/** Ends the auction: sells the squares with sealed bids, draws the digits, and starts to follow the game. */
export function close(world: World, engagement: Engagement) {
  const board = boardOf(engagement)
  const { bids } = board
  // On a board with live bidding `buy` adds no bids, so this leaves the squares with their
  // holders.
  for (const square of board.squares) sellToHighestBid(world, engagement, board, square)
  // Sets a new array instead of emptying the old one, because `bids` is still needed for the
  // messages below.
  board.bids = []
  drawDigits(board)
  pushBoard(world, engagement, { squares: board.squares })
  for (const bidder of new Set(bids.map(({ player_id }) => player_id))) {
    const own = bids.filter(({ player_id }) => player_id === bidder)
    // Compares with the holders after the sale. With 3 bids and 1 square won, the text says "1 of
    // 3" and mentions the refund.
    const won = own.filter(({ square }) => square.holding?.player_id === bidder)
    const body = `The auction is over. Squares you won: ${won.length} of ${own.length}.`
    const refundText = won.length < own.length ? ' What you bid for the others is back.' : ''
    notifyPlayer(world, engagement, bidder, { body: body + refundText })
  }
  // Squares without a holder add nothing, so a board on which nothing was sold has 0 owners and is
  // cancelled too.
  const owners = new Set(board.squares.flatMap(({ holding }) => holding?.player_id ?? []))
  // With only one owner there is nobody to play against.
  if (owners.size < 2) cancel(world, engagement)
  else followGame(world, engagement)
}

/**
 * Sells a square to the highest sealed bid, or to the earliest of several
 * equal ones. The others are refunded.
 */
function sellToHighestBid(world: World, engagement: Engagement, { bids }: Board, square: Square) {
  // `filter` makes a copy, so sorting doesn't reorder the board's bids. The sort is stable, which
  // keeps equal bids in the order of the list and puts the earliest first.
  const [highest, ...others] = bids
    .filter(each => each.square === square)
    .sort((a, b) => b.cents - a.cents)
  if (!highest) return
  const { player_id, cents, payments } = highest
  // The payments move from the bid to the holding. Nothing more is charged, because the money was
  // taken when the bid was placed.
  square.holding = { player_id, cents, payments }
  for (const each of others) refundPlayer(world, engagement, each)
}

/**
 * Refunds the holder and lists the square as outbid for them. It leaves `square.holding` set, and
 * the caller replaces it.
 */
function returnHolding(
  world: World,
  engagement: Engagement,
  { outbidSquares }: Board,
  square: Square,
) {
  const { holding } = square
  if (!holding) return
  refundPlayer(world, engagement, holding)
  outbidSquares.set(
    holding.player_id,
    (outbidSquares.get(holding.player_id) ?? new Set()).add(square),
  )
}

/**
 * Takes a holding as well as a sealed bid, because both have a player and payments. If the player
 * has no entry, nothing is refunded.
 */
function refundPlayer(
  world: World,
  engagement: Engagement,
  { player_id, payments }: { player_id: string; payments: Payment[] },
) {
  const entry = engagement.entries.get(player_id)
  if (entry) refund(world, engagement, entry, payments)
}

/**
 * Checks what both kinds of bidding need: open entries, at least one square, and no square twice.
 * Three items with two different ids give a set of 2, which is less than 3, and are refused. A
 * duplicate would otherwise be checked against the same old price twice.
 */
function basketOf(engagement: Engagement, board: Board, wanted: SquareBid[]) {
  requireOpenEntries(engagement)
  const ids = new Set(wanted.map(({ square_v2_id }) => square_v2_id))
  if (ids.size === 0) throw new Refusal(400, 'Choose a square first.')
  if (ids.size < wanted.length) throw new Refusal(400, 'A square can be in the basket only once.')
  return wanted.map(({ square_v2_id, amount }) => ({
    square: squareById(board, square_v2_id),
    cents: amount,
  }))
}

function totalOf(amounts: { cents: number }[]): number {
  return amounts.reduce((sum, { cents }) => sum + cents, 0)
}

/**
 * The array is new, but the bids in it are the board's own objects, so changing one changes the
 * board.
 */
export function ownBids({ bids }: Board, player_id: string): SealedBid[] {
  return bids.filter(each => each.player_id === player_id)
}
