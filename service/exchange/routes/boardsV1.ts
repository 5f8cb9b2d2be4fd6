/*
 * Serves the version 1 reads: open contests by league, suggested markets, a single order book,
 * best prices and trades. Schemas check the input, then the handlers filter what the shared record
 * builders return. contestRecordV1 turns a board contest into the layout of version 1. A contest
 * or outcome that isn't found leads to an empty or null answer, not to a refusal.
 */
import {
  fields,
  Id,
  JoinedIds,
  List,
  Numeric,
  Offset,
  Optional,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { contestsOf, findContest, isOpen, LEAGUES } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { definitionById, hasLines } from '../core/markets/definitions'
import { pairsOf } from '../core/settlement'
import { type BoardContest, boardOf } from '../records/board'
import { popularBoard } from '../records/listings'
import { orderBook, quotesOf } from '../records/quotes'
import { tradesOf } from '../records/trades'

/**
 * Counts contests, not markets. A page of ten contests can yield more or fewer than ten markets.
 */
const SUGGESTED = 10
const MAX_IDS = 500

const SUGGESTIONS = fields({ market_ids: List(Id, MAX_IDS), offset: Optional(Offset) })
const BOOK = fields({
  event_id: Id,
  market_id: Id,
  var_1: Optional(Numeric),
  side_id: Optional(Id),
})

/** Registers version 1 of the public endpoints, for clients that still use it. */
export function boardRoutesV1(app: Routes, world: World) {
  app.get(
    '/v1/markets/available',
    { schema: { querystring: fields({ league_ids: Optional(JoinedIds) }) } },
    async request => {
      const { league_ids: wanted = [] } = request.query
      // Only closed contests are filtered out, not the leagues left without any. Such a league is
      // still listed, with an empty contests array.
      return {
        available_markets: LEAGUES.filter(
          ({ league_id }) => wanted.length === 0 || wanted.includes(league_id),
        ).map(league => ({
          league_id: league.league_id,
          league_name: league.league_name,
          contests: contestsOf(world, league)
            .filter(isOpen)
            .map(contest => contestRecordV1(boardOf(world, contest))),
        })),
      }
    },
  )

  app.post('/v1/markets/suggested', { schema: { body: SUGGESTIONS } }, async request => {
    const { market_ids: wanted, offset: from = 0 } = request.body
    // popularBoard takes a count but no offset, so the page is cut from a longer list: offset 20
    // asks for 30 contests and drops the first 20. The market filter runs after the cut, so a page
    // can come back empty although later contests have the wanted markets.
    const offered = popularBoard(world, from + SUGGESTED).slice(from)
    return {
      markets: offered.flatMap(({ contest_id, contest_type, markets }) =>
        markets
          .filter(({ market_id }) => wanted.length === 0 || wanted.includes(market_id))
          .map(market => ({ contest_id, contest_type, ...market })),
      ),
    }
  })

  app.get('/v1/orders/book', { schema: { querystring: BOOK } }, async request => {
    const { event_id, market_id, var_1: line = 0, side_id: wanted } = request.query
    const contest = findContest(world, event_id)
    // Narrows by market and side, then takes the first outcome with exactly the given line, so 3.5
    // doesn't find -3.5. Without var_1 the line sought is 0. Without side_id the order of the
    // pairs and their outcomes decides which side is returned.
    const outcome = (contest ? pairsOf(world, contest) : [])
      .filter(({ definition }) => definition.market_id === market_id)
      .flatMap(({ outcomes }) => outcomes)
      .filter(({ side_id }) => wanted === undefined || side_id === wanted)
      .find(each => each.line === line)
    return orderBook(world, outcome?.key ?? '')
  })

  app.get(
    '/v1/orders/available',
    { schema: { querystring: fields({ order_context_hash: Text() }) } },
    async request => {
      const [best] = quotesOf(world, [request.query.order_context_hash])
      // One key gives one quote at most, and none if the outcome hasn't been traded. Null keeps
      // the field in the JSON, where undefined would drop it.
      return { best_available: best ?? null }
    },
  )

  app.get(
    '/v1/trades/event/all/:type/:id',
    {
      schema: {
        params: fields({ type: Id, id: Id }),
        querystring: fields({ market_id: Optional(Id) }),
      },
    },
    async request => {
      const contest = findContest(world, request.params.id)
      const { market_id } = request.query
      const trades = contest ? tradesOf(world, pairsOf(world, contest)) : []
      // An empty market_id counts as no filter, just like a missing one.
      return { trades: trades.filter(trade => !market_id || trade.market_id === market_id) }
    },
  )

  app.post(
    '/v1/trades/event/latest/bulk/get',
    { schema: { body: fields({ event_ids: List(Id, MAX_IDS) }) } },
    async request => ({
      trades: request.body.event_ids.flatMap(event_id => {
        const contest = findContest(world, event_id)
        // tradesOf sorts latest first across all pairs, so the first element is the contest's
        // newest trade in any market. Contests without trades add nothing, so the list can be
        // shorter than event_ids.
        return contest ? tradesOf(world, pairsOf(world, contest)).slice(0, 1) : []
      }),
    }),
  )
}

function contestRecordV1({ contest_id, contest_type, title, participants, markets }: BoardContest) {
  // The position decides the side: the first participant is away, the second home. If one is
  // missing, the team is still listed, but without a name.
  const [away, home] = participants
  return {
    contest_id,
    contest_type,
    contest_title: title,
    teams: [
      { side: 'away', name: away?.name },
      { side: 'home', name: home?.name },
    ],
    markets: markets.map(({ market_id, level, description, sides }) => {
      // A market whose definition isn't found is still listed, with variable_required false.
      const definition = definitionById(market_id)
      return {
        market_id,
        level,
        market_description: description,
        active: true,
        variable_required: definition !== undefined && hasLines(definition),
        side_type: sides[0]?.side_type,
        sides: sides.map(({ side, side_id, liquidities }) => ({
          side,
          liquidities: liquidities.map(level => ({ ...level, side_id })),
        })),
      }
    }),
  }
}
