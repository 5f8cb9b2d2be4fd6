import {
  asInput,
  cents,
  choice,
  type Input,
  id,
  list,
  number,
  optionalNumber,
  optionalText,
  text,
} from '@quorvex/service/http'
import { type Player, signedIn } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { checkLocation, checkSpender } from '../core/lawful'
import { publish } from '../core/news'
import {
  cancelParlay,
  createParlay,
  joinParlay,
  parlayById,
  problemsWith,
  type WantedLeg,
} from '../core/parlays'
import { marketTypeFrom } from '../core/placement'
import { openOffers, parlayActivity, parlayEntry, parlayRecord } from '../records/parlayRecords'
import type { MarketType, Parlay } from '../state'

const MOST_OFFERS = 100
const MOST_LEGS_SENT = 50

export function parlayRoutes(app: FastifyInstance, world: World) {
  for (const version of ['/v1', '/v2']) {
    readRoutes(app, world, `${version}/parlays`)
    writeRoutes(app, world, `${version}/parlays`)
  }
}

function writeRoutes(app: FastifyInstance, world: World, parlays: string) {
  /** Every write answers the parlay and the player's entry of it. */
  const answer = (parlay: Parlay, { player_id }: Player) => ({
    parlay: parlayRecord(parlay, player_id),
    portfolio_entry: parlayEntry(world, parlay, player_id),
  })

  const checkMoney = (player: Player, body: Input, market_type: MarketType) => {
    if (market_type === 'FREE') return
    checkLocation(body)
    checkSpender(world, player)
  }

  app.post(`${parlays}/parlay/validate`, async request => {
    const errors = problemsWith(world, legsFrom(bodyFrom(request)))
    return { valid: errors.length === 0, errors }
  })

  app.post(`${parlays}/parlay/create`, async request => {
    const player = signedIn(world, request)
    const body = bodyFrom(request)
    const market_type = marketTypeFrom(body)
    checkMoney(player, body, market_type)
    const wanted = {
      legs: legsFrom(body),
      offered: cents(body, 'offer_amt'),
      side: choice(body, 'offer_side', ['taker', 'maker']),
      name: optionalText(body, 'name', 100)?.trim() ?? '',
      market_type,
    }
    return answer(
      publish(world, () => createParlay(world, player.player_id, wanted)),
      player,
    )
  })

  for (const [action, side] of [
    ['take', 'taker'],
    ['make', 'maker'],
  ] as const) {
    app.post(`${parlays}/parlay/${action}`, async request => {
      const player = signedIn(world, request)
      const body = asInput(request.body)
      const { parlay_id, market_type } = parlayById(world, id(body, 'parlay_id'))
      checkMoney(player, body, market_type)
      const wanted = { side, amount: cents(body, 'amount') }
      return answer(
        publish(world, () => joinParlay(world, player.player_id, parlay_id, wanted)),
        player,
      )
    })
  }

  app.post(`${parlays}/parlay/cancel`, async request => {
    const player = signedIn(world, request)
    const parlay_id = id(asInput(request.body), 'parlay_id')
    return answer(
      publish(world, () => cancelParlay(world, player.player_id, parlay_id)),
      player,
    )
  })
}

function readRoutes(app: FastifyInstance, world: World, parlays: string) {
  for (const path of ['open', 'active']) {
    app.get(`${parlays}/${path}`, async request => {
      const { player_id } = signedIn(world, request)
      const query = asInput(request.query)
      const offers = openOffers(world, player_id, optionalText(query, 'market_type'))
      return { offers: offers.slice(0, optionalNumber(query, 'limit') ?? MOST_OFFERS) }
    })
  }

  app.get(`${parlays}/parlay/:id`, async request => {
    const parlay = parlayById(world, id(asInput(request.params), 'id'))
    return { parlay: parlayRecord(parlay, signedIn(world, request).player_id) }
  })

  app.get(`${parlays}/parlay/:id/activity`, async request => {
    const parlay = parlayById(world, id(asInput(request.params), 'id'))
    return parlayActivity(world, parlay, signedIn(world, request).player_id)
  })
}

/** The older generation sends the offer and its legs as records of their own. */
function bodyFrom(request: FastifyRequest): Input {
  const body = asInput(request.body)
  if (body.orders === undefined) return body
  return { ...asInput(body.parlay), ...asInput(body.options ?? {}), legs: body.orders }
}

function legsFrom(body: Input): WantedLeg[] {
  return list(body, 'legs', MOST_LEGS_SENT)
    .map(asInput)
    .map(leg => ({ key: text(leg, 'order_context_hash'), odds: number(leg, 'odds') }))
}
