/*
 * Serves the version 1 paths for reading orders, reviewing results and administering orders and
 * contests. The order lists start from ordersOf, which gathers a player's buy orders from current
 * entries and from history, and each endpoint then filters that list. ownId ties a player id in
 * the path to the signed-in player. Reviewing adds ids to the exchange's reviewed set, which the
 * results endpoint reads to leave those orders out. The administration endpoints call
 * requireAdministrator before they change anything.
 */
import { fields, Id, List, Optional, type Routes } from '@quorvex/service/http'
import { requireAdministrator, requirePlayer } from '@quorvex/service/players'
import { contestById } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyRequest } from 'fastify'
import { updateGame } from '../core/markets/games'
import { publish } from '../core/publish'
import { cancel, workingOrder } from '../core/trading/orders'
import { orderRecord, sharedOrder } from '../records/activity'
import { historyAgainst } from '../records/challengeHistory'
import { listChallenges } from '../records/challengeRecords'
import { exchangeIn } from '../state'
import { BUY_FIELDS, placeBuy } from './placement'

/**
 * Limits the id lists of both bulk/get and results/review, which share the MANY_ORDERS schema.
 */
const MAX_IDS = 500

const ONE_PLAYER = fields({ player_id: Id })
const MANY_ORDERS = fields({ order_ids: List(Id, MAX_IDS) })

/** Registers version 1 of the order endpoints. Most of them only return the player's own orders. */
export function orderRoutesV1(app: Routes, world: World) {
  // Returns the signed-in player's id. An id from the path is only compared with it and never used
  // in its place: player 12 asking for player 13 gets a 403. Endpoints without a player id in the
  // path leave out the second argument.
  const ownId = (request: FastifyRequest, asked?: string) => {
    const { player_id } = requirePlayer(world, request)
    if (asked !== undefined && asked !== player_id) {
      throw new Refusal(403, 'Only the player may see that.')
    }
    return player_id
  }

  app.get('/v1/orders/order/:id', { schema: { params: fields({ id: Id }) } }, async request => {
    // This looks in the map of all orders, not in one player's list, and sharedOrder decides what
    // to show. An unknown id leaves order undefined, which JSON drops, so the client gets an empty
    // object and not a 404.
    const order = exchangeIn(world).orders.get(request.params.id)
    return { order: order && sharedOrder(order) }
  })

  app.post('/v1/orders/bulk/get', { schema: { body: MANY_ORDERS } }, async request => {
    const orders = ordersOf(world, ownId(request))
    const { order_ids } = request.body
    // The ids only narrow down the player's own orders. An id that isn't among them is left out
    // without an error, and the result follows the order of ordersOf, not that of the request.
    return { orders: orders.filter(({ order_id }) => order_ids.includes(order_id)) }
  })

  app.get(
    '/v1/orders/player/:player_id',
    { schema: { params: ONE_PLAYER, querystring: fields({ event_id: Optional(Id) }) } },
    async request => {
      const { event_id } = request.query
      const orders = ordersOf(world, ownId(request, request.params.player_id))
      return { orders: orders.filter(order => !event_id || order.event_id === event_id) }
    },
  )

  // This list and the history list below split the same orders by status: working ones here, and
  // the rest there. An order is therefore in exactly one of them.
  app.get('/v1/orders/action/me', async request => ({
    orders: ordersOf(world, ownId(request)).filter(({ status }) => status === 'working'),
  }))

  app.get(
    '/v1/orders/history/player/:player_id',
    { schema: { params: ONE_PLAYER } },
    async request => ({
      orders: ordersOf(world, ownId(request, request.params.player_id)).filter(
        ({ status }) => status !== 'working',
      ),
    }),
  )

  // Returns settled orders whose results the player hasn't looked at yet.
  app.get('/v1/orders/results/me', async request => {
    const orders = ordersOf(world, ownId(request))
    // One position with a result is enough for an order to appear. It disappears once its id is in
    // the reviewed set.
    return {
      orders: orders.filter(
        ({ order_id, positions }) =>
          positions.some(({ result_ind }) => result_ind) &&
          !exchangeIn(world).reviewed.has(order_id),
      ),
    }
  })

  app.post('/v1/orders/results/review', { schema: { body: MANY_ORDERS } }, async request => {
    const orders = ordersOf(world, ownId(request))
    for (const { order_id } of orders) {
      // Looping over the player's own orders, not over the ids sent, means that a player can't
      // mark someone else's order as reviewed. Sending the same id again changes nothing.
      if (request.body.order_ids.includes(order_id)) exchangeIn(world).reviewed.add(order_id)
    }
    return {}
  })

  app.get(
    '/v1/orders/h2h/requested/:player_id',
    { schema: { params: ONE_PLAYER } },
    async request => ({
      h2h_challenges: listChallenges(world, ownId(request, request.params.player_id), 'received'),
    }),
  )

  app.get(
    '/v1/orders/h2h/history/:opponent_id',
    { schema: { params: fields({ opponent_id: Id }) } },
    async request => {
      // The id in this path is the opponent's, so ownId can't be used: it would refuse any id but
      // the player's own.
      const opponent = request.params.opponent_id
      return { history: historyAgainst(world, requirePlayer(world, request).player_id, opponent) }
    },
  )

  // The exchange doesn't support these actions. The message says so to the player.
  for (const [path, reason] of [
    ['modify', 'Orders can’t be changed. Cancel it and place a new one.'],
    ['tip', 'Tips aren’t taken on this exchange.'],
  ]) {
    // There is no schema, so the player gets the explanation whatever the body holds. The fallback
    // for reason is there for the type checker, since both rows above have one.
    app.post(`/v1/orders/order/${path}`, async () => {
      throw new Refusal(422, reason ?? '')
    })
  }

  administrationRoutes(app, world)
}

/**
 * Reads both current entries and history, because an order may be in either. A player with neither
 * gets an empty list.
 */
function ordersOf(world: World, player_id: string) {
  const entries = [
    ...(exchangeIn(world).entries.get(player_id)?.values() ?? []),
    ...(exchangeIn(world).history.get(player_id) ?? []),
  ]
  // The inner flatMap filters and converts in one pass: a buy becomes a one-item list, and
  // anything else an empty one. The added event_id is what the event filter of the player endpoint
  // compares.
  return entries.flatMap(entry =>
    entry.orders.flatMap(order =>
      order.kind === 'buy'
        ? [
            {
              ...orderRecord(world, order, entry),
              order_context_hash: order.outcome.key,
              event_id: order.outcome.pair.contest.contest_id,
            },
          ]
        : [],
    ),
  )
}

function administrationRoutes(app: Routes, world: World) {
  const placed = fields({ order: fields({ player_id: Id, ...BUY_FIELDS }) })
  app.post('/v1/orders/order/create', { schema: { body: placed } }, async request => {
    requireAdministrator(world, request)
    // Takes player_id out because placeBuy expects it separately. The remaining fields are those
    // of an ordinary buy.
    const { player_id, ...order } = request.body.order
    // No check is passed, so placeBuy uses its empty default, and the location and spender rules
    // of the player's endpoint don't apply.
    return placeBuy(world, player_id, order)
  })

  // Cancels the unfilled part of any player's order.
  const reversed = fields({ order: fields({ order_id: Id }) })
  app.post('/v1/orders/order/reverse', { schema: { body: reversed } }, async request => {
    requireAdministrator(world, request)
    const { order_id } = request.body.order
    // workingOrder needs the id of the order's owner. The administrator making the request is
    // usually someone else, so the owner is read from the order.
    const owner = exchangeIn(world).orders.get(order_id)?.owner ?? ''
    publish(world, () => cancel(world, workingOrder(world, owner, order_id)))
    return { order_id }
  })

  // Both endpoints below pay a contest out with its current score.
  const game = fields({ event_id: Id })
  const payOut = (request: FastifyRequest, event_id: string) => {
    requireAdministrator(world, request)
    const { contest_id } = contestById(world, event_id)
    updateGame(world, contest_id, { settle: true })
    return { contest_id }
  }
  app.post(
    '/v1/markets/market/resolve',
    { schema: { body: fields({ market_resolve: game }) } },
    async request => payOut(request, request.body.market_resolve.event_id),
  )
  // Differs from the endpoint above only in its path and in the name of the object around
  // event_id.
  app.post('/v1/orders/order/grade', { schema: { body: fields({ order: game }) } }, async request =>
    payOut(request, request.body.order.event_id),
  )
}
