/*
 * Answers the first generation of public requests for boards, order books and trades. The routes
 * declare no schemas; the handlers read the raw input through asInput and helpers such as ids and
 * list. The values then go to the record builders, and olderContest reshapes board contests for
 * these clients. A contest that isn't found gives an empty answer, not a refusal.
 */
import { asInput, id, ids, list, optionalNumber, optionalText, text } from '@quorvex/service/http'
import { contestsOf, findContest, isOpen, LEAGUES } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { definitionById, takesLine } from '../core/definitions'
import { pairsOf } from '../core/settlement'
import { type BoardContest, boardOf } from '../records/board'
import { popularBoard } from '../records/listings'
import { orderBook, quotesOf } from '../records/quotes'
import { tradesOf } from '../records/trades'

const SUGGESTED = 10
/**
 * Passed to list for market ids and event ids alike, so a change affects both calls.
 */
const MOST_IDS = 500

/** The first generation of the public reads, for those who still ask them. */
export function olderBoardRoutes(app: FastifyInstance, world: World) {
  app.get('/v1/markets/available', async request => {
    // An empty list means no filter, so all leagues are returned, even those without open
    // contests.
    const wanted = ids(asInput(request.query), 'league_ids')
    return {
      available_markets: LEAGUES.filter(
        ({ league_id }) => wanted.length === 0 || wanted.includes(league_id),
      ).map(league => ({
        league_id: league.league_id,
        league_name: league.league_name,
        contests: contestsOf(world, league)
          .filter(isOpen)
          .map(contest => olderContest(boardOf(world, contest))),
      })),
    }
  })

  app.post('/v1/markets/suggested', async request => {
    const body = asInput(request.body)
    // A JSON body can carry ids as numbers, and includes compares strictly: 5 has to become "5" to
    // match a market_id.
    const wanted = list(body, 'market_ids', MOST_IDS).map(String)
    // A negative offset becomes 0. Otherwise slice would count from the end: -3 would ask for 7
    // contests and keep the last 3 of them.
    const from = Math.max(0, optionalNumber(body, 'offset') ?? 0)
    // Asks for the skipped contests too and then drops them: offset 10 fetches 20 and keeps the
    // 11th to the 20th. Markets are filtered afterwards, so a page can hold fewer than ten
    // contests' worth.
    const offered = popularBoard(world, from + SUGGESTED).slice(from)
    return {
      markets: offered.flatMap(({ contest_id, contest_type, markets }) =>
        markets
          .filter(({ market_id }) => wanted.length === 0 || wanted.includes(market_id))
          .map(market => ({ contest_id, contest_type, ...market })),
      ),
    }
  })

  app.get('/v1/orders/book', async request => {
    const query = asInput(request.query)
    const contest = findContest(world, id(query, 'event_id'))
    const market_id = id(query, 'market_id')
    const line = optionalNumber(query, 'var_1') ?? 0
    // Filters by market and side before it picks the first outcome with exactly this line. The raw
    // side_id is turned into a string for the strict comparison. Without one, the first side at
    // that line is taken.
    const outcome = (contest ? pairsOf(world, contest) : [])
      .filter(({ definition }) => definition.market_id === market_id)
      .flatMap(({ outcomes }) => outcomes)
      .filter(({ side_id }) => query.side_id === undefined || side_id === String(query.side_id))
      .find(each => each.line === line)
    return orderBook(world, outcome?.key ?? '')
  })

  app.get('/v1/orders/available', async request => {
    const [best] = quotesOf(world, [text(asInput(request.query), 'order_context_hash')])
    // Null stands for an outcome that nobody has traded, and keeps the field in the JSON.
    return { best_available: best ?? null }
  })

  app.get('/v1/trades/event/all/:type/:id', async request => {
    const contest = findContest(world, id(asInput(request.params), 'id'))
    const market_id = optionalText(asInput(request.query), 'market_id')
    const trades = contest ? tradesOf(world, pairsOf(world, contest)) : []
    return { trades: trades.filter(trade => !market_id || trade.market_id === market_id) }
  })

  app.post('/v1/trades/event/latest/bulk/get', async request => ({
    trades: list(asInput(request.body), 'event_ids', MOST_IDS).flatMap(event_id => {
      const contest = findContest(world, String(event_id))
      // The trades come latest first, so this keeps the newest one of the contest across its
      // markets. A contest without trades adds no element.
      return contest ? tradesOf(world, pairsOf(world, contest)).slice(0, 1) : []
    }),
  }))
}

function olderContest({ contest_id, contest_type, title, participants, markets }: BoardContest) {
  // Relies on the order of the participants, away before home. A missing one leaves its team
  // without a name.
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
      const definition = definitionById(market_id)
      // The side type is taken from the first side and stands for the whole market; a market
      // without sides has none. Each liquidity level gets a copy of its side's side_id.
      return {
        market_id,
        level,
        market_description: description,
        active: true,
        variable_required: definition !== undefined && takesLine(definition),
        side_type: sides[0]?.side_type,
        sides: sides.map(({ side, side_id, liquidities }) => ({
          side,
          liquidities: liquidities.map(level => ({ ...level, side_id })),
        })),
      }
    }),
  }
}
