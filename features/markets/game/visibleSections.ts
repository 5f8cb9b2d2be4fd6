import type { BoardContest, BoardMarket } from '@quorvex/api'
import {
  type BoardCell,
  boardMarketOutcomes,
  boardPlayerProps,
  type GetDefinition,
  type MarketSection,
  marketLabel,
  marketSections,
  type PlayerPropRow,
} from '@quorvex/exchange/games'
import { normalizeForSearch } from '@quorvex/exchange/schedule'

/** A market as the game page shows it. */
export type MarketEntry = { marketId: string; label: string } & MarketContent

type MarketContent =
  { kind: 'plain' | 'outright'; cells: BoardCell[] } | { kind: 'players'; rows: PlayerPropRow[] }

export type VisibleSection = Pick<MarketSection, 'key' | 'title'> & { entries: MarketEntry[] }

/** Returns the markets of a contest, or only those that match the player's search. */
export function visibleSections(
  contest: BoardContest,
  query: string,
  getDef: GetDefinition,
): VisibleSection[] {
  return marketSections(contest, getDef)
    .map(({ key, title, markets }) => ({
      key,
      title,
      entries: markets.flatMap(market => {
        const marketId = String(market.market_id)
        const definition = getDef(marketId)
        const label = marketLabel(market, definition)
        const names = [label, market.description, definition?.stat_label, definition?.stat]
        // If the search matches the market's own name, show all of its outcomes.
        const content = contentOf(
          contest,
          market,
          key,
          getDef,
          matchesQuery(query, names) ? '' : query,
        )
        return content ? { marketId, label, ...content } : []
      }),
    }))
    .filter(({ entries }) => entries.length > 0)
}

function contentOf(
  contest: BoardContest,
  market: BoardMarket,
  section: MarketSection['key'],
  getDef: GetDefinition,
  query: string,
): MarketContent | undefined {
  if (section === 'player' && !isOutright(contest, market)) {
    const rows = boardPlayerProps(contest, market, getDef)
    const matching = rows.filter(({ name, position }) => matchesQuery(query, [name, position]))
    return matching.length > 0 ? { kind: 'players', rows: matching } : undefined
  }
  const cells = boardMarketOutcomes(contest, market, getDef)
  const matching = cells.filter(({ title }) => matchesQuery(query, [title]))
  if (matching.length === 0) return undefined
  return isOutright(contest, market)
    ? { kind: 'outright', cells: matching }
    : { kind: 'plain', cells }
}

/** Whether the market offers "yes" and "no" on each participant of a tournament. */
export function isOutright({ contest_type }: BoardContest, { sides = [] }: BoardMarket): boolean {
  return contest_type === 'tournament' && sides.some(({ side }) => side === 'yes' || side === 'no')
}

/** Returns the matches of a tournament that fit the search, the next one first. */
export function matchesIn(contests: BoardContest[], query: string): BoardContest[] {
  return contests
    .filter(({ contest_type }) => contest_type === 'match')
    .filter(({ title, participants = [] }) =>
      matchesQuery(query, [title, ...participants.map(({ name }) => name)]),
    )
    .sort((one, other) => startOf(one) - startOf(other) || 0)
}

function matchesQuery(query: string, texts: (string | undefined)[]): boolean {
  return query === '' || texts.some(text => normalizeForSearch(text).includes(query))
}

function startOf({ scheduled_datetime = '' }: BoardContest): number {
  return Date.parse(scheduled_datetime)
}
