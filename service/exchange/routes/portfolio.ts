/*
 * Serves a player's current holdings and trading history, without changing anything. Each handler
 * takes the player from the request and reads that player's records. Query values pass through
 * parseMarketType or withDefaults, so a request that names no market type reads real money.
 */
import { fields, Optional, PageSize, type Routes, Text, Time } from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { historyPage, historySummary } from '../records/history'
import { parlayEntries } from '../records/parlayRecords'
import { portfolioOf } from '../records/portfolio'
import type { MarketType } from '../state'
import { parseMarketType } from './placement'

/**
 * Both the default page size and the largest that a client may ask for.
 */
const HISTORY_PAGE = 100

const ENTRY = fields({ order_context_hash: Text(), market_type: Optional(Text()) })
const SPAN = { market_type: Optional(Text()), from: Optional(Time), to: Optional(Time) }
const HISTORY = fields({
  ...SPAN,
  cursor: Optional(Text()),
  limit: Optional(PageSize(HISTORY_PAGE)),
})

export function portfolioRoutes(app: Routes, world: World) {
  for (const version of ['/v1', '/v2']) {
    app.get(`${version}/portfolio/me`, async request => {
      const { player_id } = requirePlayer(world, request)
      // Puts order entries and parlay entries into one object by key. It's called once for each
      // market type, so real money and practice are never mixed.
      const book = (market_type: MarketType) => ({
        ...portfolioOf(world, player_id, market_type),
        ...parlayEntries(world, player_id, market_type),
      })
      return { portfolio: book('FOR_MONEY'), portfolio_free: book('FREE') }
    })
  }

  app.get('/v2/portfolio/entry', { schema: { querystring: ENTRY } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { order_context_hash, market_type } = request.query
    // Builds the player's whole portfolio for that market type and picks one key. Parlay entries
    // aren't merged in here, so a parlay that /portfolio/me lists gives a 404.
    const entry = portfolioOf(world, player_id, parseMarketType(market_type))[order_context_hash]
    if (!entry) throw new Refusal(404, 'You have nothing on that outcome.')
    return entry
  })

  app.get('/v2/portfolio/history', { schema: { querystring: HISTORY } }, async request => {
    const { player_id } = requirePlayer(world, request)
    // Taking out cursor and limit leaves just the market type and the time range for withDefaults.
    const { cursor, limit = HISTORY_PAGE, ...span } = request.query
    return historyPage(world, player_id, { ...withDefaults(span), cursor, limit })
  })

  // Uses the same range as the history, but with an infinite limit, so the summary isn't cut off
  // at one page.
  app.get(
    '/v2/portfolio/history/analytics',
    { schema: { querystring: fields(SPAN) } },
    async request => ({
      analytics: historySummary(world, requirePlayer(world, request).player_id, {
        ...withDefaults(request.query),
        limit: Number.POSITIVE_INFINITY,
      }),
    }),
  )
}

/** Fills in the defaults of a history query: real money, and all time. */
function withDefaults(span: { market_type?: string; from?: number; to?: number }) {
  // Each end of the range has its own default: a query with only from set to 5 covers 5 to
  // infinity.
  const { market_type, from = 0, to = Number.POSITIVE_INFINITY } = span
  return { market_type: parseMarketType(market_type), from, to }
}
