import type { FastifyInstance } from 'fastify'
import { asInput, id, list } from '../../input'
import { type Player, signedIn } from '../../players'
import { Refusal } from '../../refusal'
import type { World } from '../../world'
import { orderActivity } from '../activity'
import { listChallenges } from '../challengeRecords'
import { accept, decline } from '../challenges'
import { findEntry } from '../holdings'
import { checkLocation, checkSpender } from '../lawful'
import { publish } from '../news'
import { cancel, workingOrder } from '../orders'
import { placeOrder, sellOrder } from '../placement'
import { entryRecord } from '../portfolio'
import { historyAgainst, recordAgainst } from '../rivalry'
import type { Order } from '../state'

/** A player's own orders. The older generation of calls does the same under its own prefix. */
export function orderRoutes(app: FastifyInstance, world: World) {
  for (const version of ['/v1', '/v2']) {
    const orders = `${version}/orders`

    app.post(`${orders}/order/place`, async request => {
      const player = signedIn(world, request)
      const body = asInput(request.body)
      return placeOrder(world, player.player_id, body, market_type => {
        if (market_type === 'FREE') return
        checkLocation(body)
        if (body.promo !== true) checkSpender(world, player)
      })
    })

    app.post(`${orders}/order/sell`, async request => {
      const body = asInput(request.body)
      return sellOrder(world, signedIn(world, request).player_id, body, market_type => {
        if (market_type !== 'FREE') checkLocation(body)
      })
    })

    app.post(`${orders}/order/cancel`, async request => {
      const player = signedIn(world, request)
      const order = workingOrder(world, player.player_id, id(asInput(request.body), 'order_id'))
      publish(world, () => cancel(world, order))
      return { order_context_hash: order.outcome.key, portfolio_entry: entryWith(world, order) }
    })

    app.post(`${orders}/bulk/cancel`, async request =>
      cancelMany(world, signedIn(world, request), list(asInput(request.body), 'order_ids')),
    )

    app.post(`${orders}/h2h/accept`, async request => {
      const player = signedIn(world, request)
      const order_id = id(asInput(request.body), 'order_id')
      const answer = publish(world, () =>
        accept(world, player.player_id, order_id, market_type => {
          if (market_type !== 'FREE') checkSpender(world, player)
        }),
      )
      return { portfolio_entry: entryWith(world, answer) }
    })

    app.post(`${orders}/h2h/decline`, async request => {
      const { player_id } = signedIn(world, request)
      const order_id = id(asInput(request.body), 'order_id')
      const entry = publish(world, () => decline(world, player_id, order_id))
      return { portfolio_entry: entryRecord(world, entry) }
    })
  }

  app.get('/v2/orders/order/:order_id/activity', async request =>
    orderActivity(
      world,
      signedIn(world, request).player_id,
      id(asInput(request.params), 'order_id'),
    ),
  )

  challengeRoutes(app, world)
}

function challengeRoutes(app: FastifyInstance, world: World) {
  app.get('/v2/orders/h2h/requested', async request => ({
    h2h_challenges: listChallenges(world, signedIn(world, request).player_id, 'received'),
  }))

  app.get('/v2/orders/h2h/sent', async request => ({
    h2h_challenges: listChallenges(world, signedIn(world, request).player_id, 'sent'),
  }))

  app.get('/v2/orders/h2h/record/:player_id', async request => {
    const opponent = id(asInput(request.params), 'player_id')
    return { record: recordAgainst(world, signedIn(world, request).player_id, opponent) }
  })

  app.get('/v2/orders/h2h/history/:player_id', async request => {
    const opponent = id(asInput(request.params), 'player_id')
    return { history: historyAgainst(world, signedIn(world, request).player_id, opponent) }
  })
}

/** Cancels what still can be, and says what could not. */
function cancelMany(world: World, { player_id }: Player, order_ids: unknown[]) {
  const cancelled: string[] = []
  const skipped: string[] = []
  const touched: Order[] = []
  publish(world, () => {
    for (const order_id of new Set(order_ids.map(String))) {
      try {
        const order = workingOrder(world, player_id, order_id)
        cancel(world, order)
        touched.push(order)
        cancelled.push(order_id)
      } catch (error) {
        if (!(error instanceof Refusal)) throw error
        skipped.push(order_id)
      }
    }
  })
  const portfolio_entries = Object.fromEntries(
    touched.map(order => [order.outcome.key, entryWith(world, order)]),
  )
  return { cancelled, skipped, portfolio_entries }
}

function entryWith(world: World, { owner, market_type, outcome }: Order) {
  const entry = findEntry(world, owner, market_type, outcome.key)
  return entry ? entryRecord(world, entry) : null
}
