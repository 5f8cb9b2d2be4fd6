import { asInput, type Input, optionalNumber, optionalText, text } from '@quorvex/service/http'
import { signedIn } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { marketTypeFrom } from '../core/placement'
import { historyPage, historySummary } from '../records/history'
import { parlayEntries } from '../records/parlayRecords'
import { bookOf } from '../records/portfolio'
import type { MarketType } from '../state'

const HISTORY_PAGE = 100

export function portfolioRoutes(app: FastifyInstance, world: World) {
  for (const version of ['/v1', '/v2']) {
    app.get(`${version}/portfolio/me`, async request => {
      const { player_id } = signedIn(world, request)
      const book = (market_type: MarketType) => ({
        ...bookOf(world, player_id, market_type),
        ...parlayEntries(world, player_id, market_type),
      })
      return { portfolio: book('FOR_MONEY'), portfolio_free: book('FREE') }
    })
  }

  app.get('/v2/portfolio/entry', async request => {
    const { player_id } = signedIn(world, request)
    const query = asInput(request.query)
    const book = bookOf(world, player_id, marketTypeFrom(query))
    const entry = book[text(query, 'order_context_hash')]
    if (!entry) throw new Refusal(404, 'You have nothing on that outcome.')
    return entry
  })

  app.get('/v2/portfolio/history', async request => {
    const { player_id } = signedIn(world, request)
    const query = asInput(request.query)
    const limit = optionalNumber(query, 'limit') ?? HISTORY_PAGE
    return historyPage(world, player_id, {
      ...spanFrom(query),
      cursor: optionalText(query, 'cursor'),
      limit: Math.min(HISTORY_PAGE, Math.max(1, Math.floor(limit))),
    })
  })

  app.get('/v2/portfolio/history/analytics', async request => ({
    analytics: historySummary(world, signedIn(world, request).player_id, {
      ...spanFrom(asInput(request.query)),
      limit: Number.POSITIVE_INFINITY,
    }),
  }))
}

function spanFrom(query: Input) {
  return {
    market_type: marketTypeFrom(query),
    from: timeFrom(query, 'from') ?? 0,
    to: timeFrom(query, 'to') ?? Number.POSITIVE_INFINITY,
  }
}

function timeFrom(query: Input, key: string): number | undefined {
  const written = optionalText(query, key, 100)
  if (!written) return undefined
  const time = Date.parse(written)
  if (Number.isNaN(time)) throw new Refusal(400, `"${key}" must be a time`)
  return time
}
