import type { World } from '../world'
import { settledRecord } from './portfolio'
import type { MarketType, SettledEntry } from './state'

export type HistoryQuery = {
  market_type: MarketType
  from: number
  to: number
  /** Where the page before ended. */
  cursor?: number
  limit: number
}

/** What settled within a span of time, the latest first. */
export function historyPage(world: World, player_id: string, query: HistoryQuery) {
  const { from, to, limit, cursor = Number.POSITIVE_INFINITY } = query
  const history = world.exchange.history.get(player_id) ?? []
  const found: { entry: SettledEntry; place: number }[] = []
  // A place in the whole history stays good when more settles between two pages.
  for (let place = Math.min(cursor, history.length) - 1; place >= 0; place--) {
    const entry = history[place]
    if (found.length > limit || !entry || entry.settled.at < from) break
    if (entry.market_type !== query.market_type || entry.settled.at > to) continue
    found.push({ entry, place })
  }
  const page = found.slice(0, limit)
  const has_more = found.length > limit
  return {
    entries: page.map(({ entry }) => settledRecord(world, entry)),
    pagination: { has_more, next_cursor: has_more ? String(page.at(-1)?.place) : null },
  }
}
