/*
 * Serves the older calls around a player's buy orders, results and challenges, and the
 * administrators' calls to place, take back and settle. Most player calls use own to find out who
 * is asking; the lists of orders then come from ordersOf, which joins running and settled entries,
 * and are filtered by each route. The ids in the exchange's reviewed set link the review call to
 * the results call. Administrators' calls pass through administrate, which checks the role and
 * unwraps the input.
 */
import { asInput, id, list } from '@quorvex/service/http'
import { signedIn } from '@quorvex/service/players'
import { contestById, isOpen } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { moveGame } from '../core/games'
import { publish } from '../core/news'
import { cancel, workingOrder } from '../core/orders'
import { placeOrder } from '../core/placement'
import { orderRecord, sharedOrder } from '../records/activity'
import { listChallenges } from '../records/challengeRecords'
import { historyAgainst } from '../records/rivalry'
import { exchangeIn } from '../state'

const MOST_IDS = 500

/** The first generation of calls around orders. Most of them are the player's own alone. */
export function olderOrderRoutes(app: FastifyInstance, world: World) {
  // Returns the id of the signed-in player. If the path names a player, it must be the same one,
  // or the call is refused with 403. Paths without a player_id, such as those ending in "me", skip
  // that comparison.
  const own = (request: FastifyRequest) => {
    const { player_id } = signedIn(world, request)
    const asked = asInput(request.params).player_id
    if (asked !== undefined && asked !== player_id) {
      throw new Refusal(403, 'Only the player may see that.')
    }
    return player_id
  }

  /** Anybody may see a shared order, as long as somebody could still copy it. */
  app.get('/v1/orders/order/:id', async request => {
    const order = exchangeIn(world).orders.get(id(asInput(request.params), 'id'))
    // An unknown order and one whose contest is over are treated alike: the order is undefined, so
    // the JSON answer has no such field.
    const isCurrent = order !== undefined && isOpen(order.outcome.pair.contest)
    return { order: isCurrent ? sharedOrder(order) : undefined }
  })

  app.post('/v1/orders/bulk/get', async request => {
    // The search starts from the player's own orders, so the id of somebody else's order finds
    // nothing and isn't refused.
    const orders = ordersOf(world, own(request))
    const wanted = list(asInput(request.body), 'order_ids', MOST_IDS).map(String)
    return { orders: orders.filter(({ order_id }) => wanted.includes(order_id)) }
  })

  app.get('/v1/orders/player/:player_id', async request => {
    const { event_id } = asInput(request.query)
    const orders = ordersOf(world, own(request))
    return { orders: orders.filter(order => !event_id || order.event_id === event_id) }
  })

  app.get('/v1/orders/action/me', async request => ({
    orders: ordersOf(world, own(request)).filter(({ status }) => status === 'working'),
  }))

  app.get('/v1/orders/history/player/:player_id', async request => ({
    orders: ordersOf(world, own(request)).filter(({ status }) => status !== 'working'),
  }))

  /** Results that the player has not looked at yet. */
  app.get('/v1/orders/results/me', async request => {
    // An order counts as settled once one of its positions has a result. It is returned on every
    // call until the review call below adds its id to the reviewed set.
    const orders = ordersOf(world, own(request))
    return {
      orders: orders.filter(
        ({ order_id, positions }) =>
          positions.some(({ result_ind }) => result_ind) &&
          !exchangeIn(world).reviewed.has(order_id),
      ),
    }
  })

  app.post('/v1/orders/results/review', async request => {
    const orders = ordersOf(world, own(request))
    const seen = list(asInput(request.body), 'order_ids', MOST_IDS).map(String)
    // Goes through the player's own orders and not through the ids sent, so ids of other players'
    // orders are ignored. Sending an id twice changes nothing.
    for (const { order_id } of orders) {
      if (seen.includes(order_id)) exchangeIn(world).reviewed.add(order_id)
    }
    return {}
  })

  app.get('/v1/orders/h2h/requested/:player_id', async request => ({
    h2h_challenges: listChallenges(world, own(request), 'received'),
  }))

  app.get('/v1/orders/h2h/history/:opponent_id', async request => {
    // The path names the opponent here, so the player is taken from the session alone.
    const opponent = id(asInput(request.params), 'opponent_id')
    return { history: historyAgainst(world, signedIn(world, request).player_id, opponent) }
  })

  /** What the exchange doesn't do, in words that say what to do instead. */
  for (const [path, reason] of [
    ['modify', 'Orders can’t be changed. Cancel it and place a new one.'],
    ['tip', 'Tips aren’t taken on this exchange.'],
  ]) {
    // Refuses with 422 whatever the body holds, and without looking at the session.
    app.post(`/v1/orders/order/${path}`, async () => {
      throw new Refusal(422, reason ?? '')
    })
  }

  administrationRoutes(app, world)
}

function ordersOf(world: World, player_id: string) {
  // Running entries come first, then settled ones. Both fall back to nothing, so a player who has
  // never traded gets an empty list.
  const entries = [
    ...(exchangeIn(world).entries.get(player_id)?.values() ?? []),
    ...(exchangeIn(world).history.get(player_id) ?? []),
  ]
  // Sales map to an empty array and drop out, so the routes above see buy orders only. The added
  // event_id is what the call by player filters on.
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

function administrationRoutes(app: FastifyInstance, world: World) {
  // Checks the role before it reads the body, then returns the object nested under the key. With
  // the key "order", a body of { order: { order_id } } gives { order_id }.
  const administrate = (request: FastifyRequest, key: string) => {
    if (signedIn(world, request).role !== 'admin') {
      throw new Refusal(403, 'Only administrators may do that.')
    }
    return asInput(asInput(request.body)[key])
  }

  app.post('/v1/orders/order/create', async request => {
    // The player comes from the body, so the order is placed for that player and not for the
    // administrator. The same object also holds the terms of the order.
    const order = administrate(request, 'order')
    return placeOrder(world, id(order, 'player_id'), order)
  })

  /** Takes back what has not been filled. */
  app.post('/v1/orders/order/reverse', async request => {
    const order_id = id(administrate(request, 'order'), 'order_id')
    // workingOrder needs the order's owner, and the signed-in user is the administrator. So the
    // owner is looked up from the order itself.
    const owner = exchangeIn(world).orders.get(order_id)?.owner ?? ''
    publish(world, () => cancel(world, workingOrder(world, owner, order_id)))
    return { order_id }
  })

  /** Both pay a contest out as it stands. */
  for (const [path, key] of [
    ['markets/market/resolve', 'market_resolve'],
    ['orders/order/grade', 'order'],
  ] as const) {
    app.post(`/v1/${path}`, async request => {
      // The innermost call runs first, so the role is checked before the contest is looked up. The
      // two paths differ only in the key under which the body holds event_id.
      const { contest_id } = contestById(world, id(administrate(request, key), 'event_id'))
      moveGame(world, contest_id, { settle: true })
      return { contest_id }
    })
  }
}
