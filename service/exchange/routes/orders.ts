/*
 * Maps HTTP requests about a player's orders and challenges onto the trading core. A handler turns
 * the request into a player with requirePlayer, then calls the core with that player's id. Placing
 * and selling go through placeBuy and placeSale, which call publish themselves and report a
 * refusal in a normal response. Cancelling, accepting and declining call publish here, and their
 * refusals leave the handler as errors. Portfolio entries are read after publish has returned, so
 * the response shows the state after the change.
 */
import { fields, Id, List, type Routes } from '@quorvex/service/http'
import { type Player, requirePlayer } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { findEntry } from '../core/holdings'
import { publish } from '../core/publish'
import { accept, decline } from '../core/trading/challenges'
import { cancel, workingOrder } from '../core/trading/orders'
import { checkLocation, checkSpender } from '../core/trading/permissions'
import { orderActivity } from '../records/activity'
import { historyAgainst, recordAgainst } from '../records/challengeHistory'
import { listChallenges } from '../records/challengeRecords'
import { entryRecord } from '../records/portfolio'
import type { Order } from '../state'
import { BUY, placeBuy, placeSale, SALE } from './placement'

const ONE_ORDER = fields({ order_id: Id })
const MANY_ORDERS = fields({ order_ids: List(Id) })
const ONE_PLAYER = fields({ player_id: Id })

/** Registers the endpoints for a player's own orders. Versions 1 and 2 of the API do the same. */
export function orderRoutes(app: Routes, world: World) {
  for (const version of ['/v1', '/v2']) {
    const orders = `${version}/orders`

    app.post(`${orders}/order/place`, { schema: { body: BUY } }, async request => {
      const player = requirePlayer(world, request)
      const { body } = request
      // placeBuy runs this check inside its own publish and try block, so a refusal thrown here
      // comes back as placement_status "failed". The market type passed in is already parsed: an
      // order that names none arrives as FOR_MONEY and is checked.
      return placeBuy(world, player.player_id, body, market_type => {
        if (market_type === 'FREE') return
        checkLocation(body.location)
        // A promo order skips the spender check, but it still needs an accepted location.
        if (!body.promo) checkSpender(world, player)
      })
    })

    app.post(`${orders}/order/sell`, { schema: { body: SALE } }, async request => {
      const { player_id } = requirePlayer(world, request)
      return placeSale(world, player_id, request.body, market_type => {
        // A sale checks only where the player is. Unlike a buy, it doesn't call checkSpender.
        if (market_type !== 'FREE') checkLocation(request.body.location)
      })
    })

    app.post(`${orders}/order/cancel`, { schema: { body: ONE_ORDER } }, async request => {
      const player = requirePlayer(world, request)
      // The order is kept in a variable because its owner, market type and outcome are needed
      // again after the cancellation, to find the entry for the response.
      const order = workingOrder(world, player.player_id, request.body.order_id)
      publish(world, () => cancel(world, order))
      return { order_context_hash: order.outcome.key, portfolio_entry: entryRecordOf(world, order) }
    })

    app.post(`${orders}/bulk/cancel`, { schema: { body: MANY_ORDERS } }, async request =>
      cancelMany(world, requirePlayer(world, request), request.body.order_ids),
    )

    app.post(`${orders}/h2h/accept`, { schema: { body: ONE_ORDER } }, async request => {
      const player = requirePlayer(world, request)
      const { order_id } = request.body
      // The request holds only an order id, so the market type isn't known here. accept passes it
      // to the callback, which can still refuse. Nothing catches that refusal in this handler, so
      // the client gets an error with a message, not a "failed" placement.
      const answer = publish(world, () =>
        accept(world, player.player_id, order_id, market_type => {
          if (market_type !== 'FREE') checkSpender(world, player)
        }),
      )
      return { portfolio_entry: entryRecordOf(world, answer) }
    })

    app.post(`${orders}/h2h/decline`, { schema: { body: ONE_ORDER } }, async request => {
      const { player_id } = requirePlayer(world, request)
      const { order_id } = request.body
      const entry = publish(world, () => decline(world, player_id, order_id))
      // decline returns the portfolio entry itself, so no lookup is needed here, unlike accept,
      // which returns an order.
      return { portfolio_entry: entryRecord(world, entry) }
    })
  }

  app.get('/v2/orders/order/:order_id/activity', { schema: { params: ONE_ORDER } }, async request =>
    orderActivity(world, requirePlayer(world, request).player_id, request.params.order_id),
  )

  challengeRoutes(app, world)
}

/**
 * These reads exist under /v2 only, so they stay outside the version loop. The asking player comes
 * from the request's credentials. A path can name only the opponent, so nobody can ask about two
 * other players.
 */
function challengeRoutes(app: Routes, world: World) {
  app.get('/v2/orders/h2h/requested', async request => ({
    h2h_challenges: listChallenges(world, requirePlayer(world, request).player_id, 'received'),
  }))

  app.get('/v2/orders/h2h/sent', async request => ({
    h2h_challenges: listChallenges(world, requirePlayer(world, request).player_id, 'sent'),
  }))

  app.get('/v2/orders/h2h/record/:player_id', { schema: { params: ONE_PLAYER } }, async request => {
    const opponent = request.params.player_id
    return { record: recordAgainst(world, requirePlayer(world, request).player_id, opponent) }
  })

  app.get(
    '/v2/orders/h2h/history/:player_id',
    { schema: { params: ONE_PLAYER } },
    async request => {
      const opponent = request.params.player_id
      return { history: historyAgainst(world, requirePlayer(world, request).player_id, opponent) }
    },
  )
}

/** Cancels every order that can still be cancelled. Returns which ones were cancelled and which were skipped. */
function cancelMany(world: World, { player_id }: Player, order_ids: string[]) {
  const cancelled: string[] = []
  const skipped: string[] = []
  // Keeps the order objects, not just their ids, because the entries are looked up from them once
  // the whole batch is done.
  const touched: Order[] = []
  publish(world, () => {
    // The Set handles a repeated id once. If order 7 can be cancelled and order 5 can't, ["7",
    // "7", "5"] gives cancelled ["7"] and skipped ["5"]. Without it, the second 7 would be looked
    // up after its own cancellation.
    for (const order_id of new Set(order_ids)) {
      try {
        const order = workingOrder(world, player_id, order_id)
        cancel(world, order)
        touched.push(order)
        cancelled.push(order_id)
      } catch (error) {
        // Catching inside the loop lets the remaining ids go on after a refusal. Any other error
        // is a real failure, so it's thrown on and ends the request.
        if (!(error instanceof Refusal)) throw error
        skipped.push(order_id)
      }
    }
  })
  const portfolio_entries = Object.fromEntries(
    touched.map(order => [order.outcome.key, entryRecordOf(world, order)]),
  )
  return { cancelled, skipped, portfolio_entries }
}

/**
 * Returns null when findEntry finds nothing for that owner, market type and outcome, so clients
 * must accept a null entry.
 */
function entryRecordOf(world: World, { owner, market_type, outcome }: Order) {
  const entry = findEntry(world, owner, market_type, outcome.key)
  return entry ? entryRecord(world, entry) : null
}
