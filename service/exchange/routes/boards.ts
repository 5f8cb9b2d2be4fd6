/*
 * Serves the current market boards, order books, prices and trade histories over HTTP. The routes
 * declare the fields they accept, and the handlers pass the parsed values with the shared world to
 * the record builders. Outcomes are addressed by their key, order_context_hash; the trade routes
 * resolve it to an outcome first. Handlers keep nothing between calls, so paging rests on the
 * cursor and limit that the client sends.
 */
import {
  fields,
  Id,
  JoinedIds,
  List,
  Offset,
  Optional,
  PageSize,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { findContest, leagueById } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import { DEFINITIONS, definitionRecord } from '../core/markets/definitions'
import { resolveOutcome } from '../core/markets/outcomes'
import { pairsOf } from '../core/settlement'
import { contestBoard, leagueBoard, popularBoard, tournamentsOf } from '../records/listings'
import { orderBook, quotesOf } from '../records/quotes'
import { closingLine, tradedLines, tradeHistory } from '../records/trades'

const PAGE = 100
const POPULAR = 20
const MAX_PRICES = 1_000
/**
 * Serves as both the page size bound and the default limit. A history request without a limit
 * covers up to 1,000 trades, and tradeHistory keeps the latest ones.
 */
const MAX_TRADES = 1_000

const AVAILABLE = fields({
  scope: Optional(Text()),
  contest_id: Optional(Id),
  league_id: Optional(Id),
  cursor: Optional(Offset),
  limit: Optional(PageSize(PAGE)),
})
const ONE_OUTCOME = fields({ order_context_hash: Text() })
const HISTORY = fields({
  order_context_hash: Text(),
  interval: Optional(Text()),
  limit: Optional(PageSize(MAX_TRADES)),
})
const LINES = fields({ event_id: Id, market_ids: Optional(JoinedIds) })

/** Registers the endpoints for boards and prices. They need no session. */
export function boardRoutes(app: Routes, world: World) {
  app.get(
    '/v1/markets/all',
    { schema: { querystring: fields({ status: Optional(Text()) }) } },
    async request => {
      const { status } = request.query
      // All markets are active, so any other status finds none.
      const offered = !status || status === 'active'
      return { markets: offered ? DEFINITIONS.map(definitionRecord) : [] }
    },
  )

  app.get('/v2/markets/available', { schema: { querystring: AVAILABLE } }, async request => {
    const { scope, contest_id, league_id, cursor = 0, limit = PAGE } = request.query
    const message = 'Available markets'
    // The scope is checked first, so a popular request ignores contest_id, league_id and cursor.
    // The limit can only lower the count: 5 gives min(20, 5) = 5, while no limit gives min(20,
    // 100) = 20.
    if (scope === 'popular') {
      return { message, contests: popularBoard(world, Math.min(POPULAR, limit)) }
    }
    if (contest_id !== undefined) return { message, contests: contestBoard(world, contest_id) }
    // league_id is optional in the schema because a popular scope or a contest_id makes it
    // needless. A request with any other scope also ends up here and needs a league.
    if (league_id === undefined) throw new Refusal(400, '"league_id" is required')
    const league = leagueById(league_id)
    if (!league) throw new Refusal(404, 'There is no such league.')
    return { message, ...leagueBoard(world, league, { cursor, limit }) }
  })

  app.get('/v2/markets/orderbook', { schema: { querystring: ONE_OUTCOME } }, async request =>
    orderBook(world, request.query.order_context_hash),
  )

  // Untraded outcomes are left out, so the answer can be shorter than the request. Match prices by
  // order_context_hash, not by position.
  app.post(
    '/v2/markets/prices',
    { schema: { body: fields({ order_context_hashes: List(Text(), MAX_PRICES) }) } },
    async request => ({
      prices: quotesOf(world, request.body.order_context_hashes),
    }),
  )

  app.get(
    '/v2/markets/tournaments',
    { schema: { querystring: fields({ league_ids: Optional(JoinedIds) }) } },
    async request => ({
      tournaments: tournamentsOf(world, request.query.league_ids ?? []),
    }),
  )

  tradeRoutes(app, world)
}

function tradeRoutes(app: Routes, world: World) {
  app.get('/v2/trades/history', { schema: { querystring: HISTORY } }, async request => {
    const { order_context_hash, interval, limit = MAX_TRADES } = request.query
    // An interval outside the known spans, such as "2h", isn't refused but sets no time limit. A
    // key that resolves to no outcome gives no points and a summary of zeros.
    return tradeHistory(world, resolveOutcome(world, order_context_hash), { interval, limit })
  })

  app.get('/v2/trades/closing', { schema: { querystring: ONE_OUTCOME } }, async request => ({
    closing: closingLine(resolveOutcome(world, request.query.order_context_hash)),
  }))

  app.get('/v2/trades/lines', { schema: { querystring: LINES } }, async request => {
    const { event_id, market_ids: wanted = [] } = request.query
    const contest = findContest(world, event_id)
    // An unknown contest has no pairs, so the answer is an empty list and not a refusal.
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
