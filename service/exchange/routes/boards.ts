import {
  asInput,
  type Input,
  id,
  ids,
  list,
  optionalNumber,
  optionalText,
  text,
} from '@quorvex/service/http'
import { findContest, leagueById } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { DEFINITIONS, definitionRecord } from '../core/definitions'
import { readOutcome } from '../core/outcomes'
import { pairsOf } from '../core/settlement'
import { contestBoard, leagueBoard, popularBoard, tournamentsOf } from '../records/listings'
import { orderBook, quotesOf } from '../records/quotes'
import { closingLine, tradedLines, tradeHistory } from '../records/trades'

const PAGE = 100
const POPULAR = 20
const MOST_PRICES = 1_000
const MOST_TRADES = 1_000

/** What everybody may see, signed in or not. */
export function boardRoutes(app: FastifyInstance, world: World) {
  app.get('/v1/markets/all', async request => {
    const status = optionalText(asInput(request.query), 'status')
    // Every market that we define is offered.
    const offered = !status || status === 'active'
    return { markets: offered ? DEFINITIONS.map(definitionRecord) : [] }
  })

  app.get('/v2/markets/available', async request => {
    const query = asInput(request.query)
    const message = 'Available markets'
    if (query.scope === 'popular') {
      return { message, contests: popularBoard(world, sizeFrom(query, POPULAR)) }
    }
    if (query.contest_id !== undefined) {
      return { message, contests: contestBoard(world, id(query, 'contest_id')) }
    }
    const league = leagueById(id(query, 'league_id'))
    if (!league) throw new Refusal(404, 'There is no such league.')
    const cursor = Math.max(0, optionalNumber(query, 'cursor') ?? 0)
    return { message, ...leagueBoard(world, league, { cursor, limit: sizeFrom(query, PAGE) }) }
  })

  app.get('/v2/markets/orderbook', async request =>
    orderBook(world, text(asInput(request.query), 'order_context_hash')),
  )

  app.post('/v2/markets/prices', async request => {
    const keys = list(asInput(request.body), 'order_context_hashes', MOST_PRICES)
    return { prices: quotesOf(world, keys.map(String)) }
  })

  app.get('/v2/markets/tournaments', async request => ({
    tournaments: tournamentsOf(world, ids(asInput(request.query), 'league_ids')),
  }))

  tradeRoutes(app, world)
}

function tradeRoutes(app: FastifyInstance, world: World) {
  const outcomeFrom = (query: Input) => readOutcome(world, text(query, 'order_context_hash'))

  app.get('/v2/trades/history', async request => {
    const query = asInput(request.query)
    return tradeHistory(world, outcomeFrom(query), {
      interval: optionalText(query, 'interval'),
      limit: sizeFrom(query, MOST_TRADES),
    })
  })

  app.get('/v2/trades/closing', async request => ({
    closing: closingLine(outcomeFrom(asInput(request.query))),
  }))

  app.get('/v2/trades/lines', async request => {
    const query = asInput(request.query)
    const contest = findContest(world, id(query, 'event_id'))
    const wanted = ids(query, 'market_ids')
    const pairs = contest ? pairsOf(world, contest) : []
    return {
      lines: tradedLines(
        world,
        pairs.filter(
          ({ definition }) => wanted.length === 0 || wanted.includes(definition.market_id),
        ),
      ),
    }
  })
}

/** How many items a page may have: at least one, and no more than `most`. */
function sizeFrom(query: Input, most: number): number {
  return Math.min(most, Math.max(1, Math.floor(optionalNumber(query, 'limit') ?? most)))
}
