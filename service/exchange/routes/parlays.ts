/*
 * Registers the endpoints for checking, creating, joining, cancelling and reading parlays, the
 * same under both version prefixes. Creating and joining first identify the player, then run
 * checkMoney, and only then change the parlay inside publish. The three kinds of write share the
 * response helper, which builds its records from the parlay that publish returns. Refusals aren't
 * caught here, so they reach the client as errors, unlike those of placeBuy.
 */
import {
  Anything,
  Cents,
  fields,
  Id,
  List,
  Numeric,
  OneOf,
  Optional,
  PageSize,
  RecordOf,
  type Routes,
  Text,
  validatorFor,
} from '@quorvex/service/http'
import { type Player, requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import type { FastifyRequest } from 'fastify'
import {
  cancelParlay,
  createParlay,
  joinParlay,
  parlayById,
  problemsWith,
  type WantedLeg,
} from '../core/parlays'
import { publish } from '../core/publish'
import { checkLocation, checkSpender, type Position } from '../core/trading/permissions'
import { openOffers, parlayActivity, parlayEntry, parlayRecord } from '../records/parlayRecords'
import type { MarketType, Parlay } from '../state'
import { LOCATION, parseMarketType } from './placement'

const MAX_OFFERS = 100
const MAX_LEGS_SENT = 50

/**
 * A plain object, not a finished schema, so that it can be spread into OFFER and also used alone
 * by the validate endpoint.
 */
const LEGS = { legs: List(fields({ order_context_hash: Text(), odds: Numeric }), MAX_LEGS_SENT) }
const OFFER = fields({
  ...LEGS,
  offer_amt: Cents,
  offer_side: OneOf('taker', 'maker'),
  name: Optional(Text(100)),
  market_type: Optional(Text()),
  location: LOCATION,
})
const STAKE = fields({ parlay_id: Id, amount: Cents, location: LOCATION })
const LISTING = fields({ market_type: Optional(Text()), limit: Optional(PageSize(MAX_OFFERS)) })
const ONE = fields({ id: Id })

/**
 * All three parts are optional so that a body in the current form passes too. It simply has no
 * orders.
 */
const parseOlderBody = validatorFor(
  fields({
    orders: Optional(Anything),
    parlay: Optional(RecordOf(Anything)),
    options: Optional(RecordOf(Anything)),
  }),
)

/** Converts requests of older clients, which send the legs, the parlay and its options as separate objects. */
async function convertOlderBody(request: FastifyRequest) {
  const { orders, parlay, options } = parseOlderBody(request.body)
  // This runs before validation, so the route's schema checks the rebuilt body. {orders: L,
  // parlay: {offer_amt: 5}, options: {name: "x"}} becomes {offer_amt: 5, name: "x", legs: L}.
  // Options override parlay fields of the same name, and orders always become the legs. A body
  // without orders stays as it was.
  if (orders !== undefined) request.body = { ...parlay, ...options, legs: orders }
}

export function parlayRoutes(app: Routes, world: World) {
  for (const version of ['/v1', '/v2']) {
    readRoutes(app, world, `${version}/parlays`)
    writeRoutes(app, world, `${version}/parlays`)
  }
}

function writeRoutes(app: Routes, world: World, parlays: string) {
  /** Every write returns the parlay and the player's portfolio entry for it. */
  const response = (parlay: Parlay, { player_id }: Player) => ({
    parlay: parlayRecord(parlay, player_id),
    portfolio_entry: parlayEntry(world, parlay, player_id),
  })

  // A practice parlay returns before the location is looked at, so it may lack one. For real money
  // the location comes first, so a player who fails both checks hears about the location. There is
  // no exception for promos, as there is for orders.
  const checkMoney = (player: Player, at: Position | undefined, market_type: MarketType) => {
    if (market_type === 'FREE') return
    checkLocation(at)
    checkSpender(world, player)
  }

  app.post(
    `${parlays}/parlay/validate`,
    { preValidation: convertOlderBody, schema: { body: fields(LEGS) } },
    async request => {
      // Problems with the legs are returned as data in a successful response. No player is needed,
      // because nothing is stored or charged.
      const errors = problemsWith(world, request.body.legs.map(legOf))
      return { valid: errors.length === 0, errors }
    },
  )

  app.post(
    `${parlays}/parlay/create`,
    { preValidation: convertOlderBody, schema: { body: OFFER } },
    async request => {
      const player = requirePlayer(world, request)
      const { legs, offer_amt, offer_side, name = '', location } = request.body
      const market_type = parseMarketType(request.body.market_type)
      // Must come before publish, so that a refused player never reaches createParlay.
      checkMoney(player, location, market_type)
      const wanted = {
        legs: legs.map(legOf),
        offered: offer_amt,
        side: offer_side,
        name,
        market_type,
      }
      // Arguments are evaluated first, so publish has finished before response builds the parlay
      // and portfolio records.
      return response(
        publish(world, () => createParlay(world, player.player_id, wanted)),
        player,
      )
    },
  )

  // The two actions differ only in the side that the player joins. The const assertion keeps the
  // sides as the literals "taker" and "maker", not plain strings.
  for (const [action, side] of [
    ['take', 'taker'],
    ['make', 'maker'],
  ] as const) {
    app.post(`${parlays}/parlay/${action}`, { schema: { body: STAKE } }, async request => {
      const player = requirePlayer(world, request)
      const { amount, location } = request.body
      // The market type comes from the parlay, since the request doesn't carry one. That's why the
      // lookup must come before checkMoney, and why joining a practice parlay needs no location.
      const { parlay_id, market_type } = parlayById(world, request.body.parlay_id)
      checkMoney(player, location, market_type)
      const wanted = { side, amount }
      return response(
        publish(world, () => joinParlay(world, player.player_id, parlay_id, wanted)),
        player,
      )
    })
  }

  app.post(
    `${parlays}/parlay/cancel`,
    { schema: { body: fields({ parlay_id: Id }) } },
    async request => {
      const player = requirePlayer(world, request)
      const { parlay_id } = request.body
      return response(
        publish(world, () => cancelParlay(world, player.player_id, parlay_id)),
        player,
      )
    },
  )
}

function readRoutes(app: Routes, world: World, parlays: string) {
  // Both paths return the same list of offers.
  for (const path of ['open', 'active']) {
    app.get(`${parlays}/${path}`, { schema: { querystring: LISTING } }, async request => {
      const { player_id } = requirePlayer(world, request)
      const { market_type, limit = MAX_OFFERS } = request.query
      // The limit is applied after openOffers has chosen the offers: with 35 offers and a limit of
      // 20, the client gets the first 20. The market type is passed as sent, without
      // parseMarketType, so a missing one stays undefined and isn't turned into real money.
      return { offers: openOffers(world, player_id, market_type).slice(0, limit) }
    })
  }

  app.get(`${parlays}/parlay/:id`, { schema: { params: ONE } }, async request => {
    const parlay = parlayById(world, request.params.id)
    return { parlay: parlayRecord(parlay, requirePlayer(world, request).player_id) }
  })

  app.get(`${parlays}/parlay/:id/activity`, { schema: { params: ONE } }, async request => {
    const parlay = parlayById(world, request.params.id)
    return parlayActivity(world, parlay, requirePlayer(world, request).player_id)
  })
}

/**
 * Renames the request's order_context_hash to key, the name that the parlay core uses.
 */
function legOf(leg: { order_context_hash: string; odds: number }): WantedLeg {
  return { key: leg.order_context_hash, odds: leg.odds }
}
