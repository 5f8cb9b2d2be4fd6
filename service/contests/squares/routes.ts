/*
 * Exposes the actions on a squares board over HTTP: buying and bidding in the auction, reselling
 * between players, and closing the auction. A handler first gets the player from the request, then
 * the engagement if the body names one, and passes both to the function that does the work. What
 * that function returns is ignored, so a refusal can reach the client only as a thrown error,
 * while success is an empty object.
 */
import { Cents, Flag, fields, Id, List, OneOf, Optional, type Routes } from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { requireEngagement, requireOrganiser } from '../core/organising'
import { lock } from '../core/stages'
import { bid, buy, withdrawBid } from './auction'
import { acceptOffer, cancelOffer, postOffer } from './resale'

/**
 * Buying and bidding share this shape, with one price for each square. It can't tell whether a
 * square is listed twice or is held by the same player already, so the auction code has to refuse
 * those baskets.
 */
const BASKET = List(fields({ square_v2_id: Id, amount: Cents }), 100)
const BUY = fields({ engagement_key: Id, player_squares: BASKET, promo_balance: Optional(Flag) })
const BID = fields({ engagement_key: Id, bids: BASKET, promo_balance: Optional(Flag) })
const WITHDRAW = fields({ engagement_key: Id, squares_bid_v2_id: Id })
const OFFER = fields({
  board_id: Id,
  square_v2_id: Id,
  offer_type: OneOf('ask', 'bid'),
  amount: Cents,
})
const ONE_OFFER = fields({ offer_id: Id })
const ONE_BOARD = fields({ board_id: Id })

/**
 * The bodies for posting an offer and for closing the auction carry a board's id, but engagements
 * are looked up by key. Board "7" has the key "squares:7", so these endpoints can't reach a
 * contest whose key has another prefix.
 */
const keyOf = (board_id: string) => `squares:${board_id}`

export function routes(app: Routes, world: World) {
  const squares = '/v2/engagements/squares'

  app.post(`${squares}/buy`, { schema: { body: BUY } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement_key, player_squares: wanted, promo_balance: promo } = request.body
    const engagement = requireEngagement(world, engagement_key, player_id)
    buy(world, engagement, player_id, { wanted, promo })
    return {}
  })

  app.post(`${squares}/bid`, { schema: { body: BID } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement_key, bids: wanted, promo_balance: promo } = request.body
    const engagement = requireEngagement(world, engagement_key, player_id)
    bid(world, engagement, player_id, { wanted, promo })
    return {}
  })

  app.post(`${squares}/bid/withdraw`, { schema: { body: WITHDRAW } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement_key, squares_bid_v2_id } = request.body
    const engagement = requireEngagement(world, engagement_key, player_id)
    withdrawBid(world, engagement, player_id, squares_bid_v2_id)
    return {}
  })

  app.post('/v2/squares/offer', { schema: { body: OFFER } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { board_id, square_v2_id: square_id, offer_type: type, amount: cents } = request.body
    const engagement = requireEngagement(world, keyOf(board_id), player_id)
    postOffer(world, engagement, player_id, { square_id, type, cents })
    return {}
  })

  app.post('/v2/squares/offer/accept', { schema: { body: ONE_OFFER } }, async request => {
    // The body names no board, so the offer's id is all that `acceptOffer` has to find one by.
    acceptOffer(world, requirePlayer(world, request).player_id, request.body.offer_id)
    return {}
  })

  app.post('/v2/squares/offer/cancel', { schema: { body: ONE_OFFER } }, async request => {
    cancelOffer(world, requirePlayer(world, request).player_id, request.body.offer_id)
    return {}
  })

  app.post('/v2/squares/close-auction', { schema: { body: ONE_BOARD } }, async request => {
    const { player_id } = requirePlayer(world, request)
    // The organiser check is an argument of `lock`, so it runs first. If it throws, nothing is
    // locked.
    lock(world, requireOrganiser(world, keyOf(request.body.board_id), player_id))
    return {}
  })
}
