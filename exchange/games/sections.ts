/*
 * Sorts a contest's markets into headed sections and picks the name shown for each market. All
 * markets are ranked in one list first, then split by section, so the order inside a section comes
 * from that single sort. The definition from `getDef` drives both grouping and rank, and a market
 * without one is placed by its `level` and ranked last.
 */
import type { BoardContest, BoardMarket, MarketDefinition } from '@quorvex/api'
import type { GetDefinition } from './cells'

type SectionKey = 'game' | 'player' | 'team' | 'other'

/** The markets under one heading of a game's page, in the order in which they are shown. */
export type MarketSection = { key: SectionKey; title: string; markets: BoardMarket[] }

/**
 * The array order is the order on the page. In a tournament three keys share the title "Outright",
 * so only `key` tells those sections apart.
 */
const SECTIONS: { key: SectionKey; title: string; tournamentTitle: string }[] = [
  { key: 'game', title: 'Game', tournamentTitle: 'Outright' },
  { key: 'player', title: 'Players', tournamentTitle: 'Outright' },
  { key: 'team', title: 'Team stats', tournamentTitle: 'Outright' },
  { key: 'other', title: 'More markets', tournamentTitle: 'More markets' },
]

const SECTION_OF_GROUP: Record<string, SectionKey> = {
  main: 'game',
  player_stat: 'player',
  player_total: 'player',
  team_stat: 'team',
  team_total: 'team',
}

const SECTION_OF_LEVEL: Record<string, SectionKey> = { athlete: 'player', team: 'team' }

const TYPES_IN_ORDER = ['Winner', 'Spread', 'Total', 'Stat']

export function marketSections(contest: BoardContest, getDef: GetDefinition): MarketSection[] {
  const markets = (contest.markets ?? [])
    .map(market => {
      const definition = getDef(String(market.market_id))
      return { market, section: sectionFor(market, definition), rank: rankOf(definition) }
    })
    .sort(
      (one, other) => one.rank - other.rank || liquidityOf(other.market) - liquidityOf(one.market),
    )

  // `filter` keeps the sorted order, and sections left without markets are dropped.
  return SECTIONS.map(({ key, title, tournamentTitle }) => ({
    key,
    title: contest.contest_type === 'tournament' ? tournamentTitle : title,
    markets: markets.filter(({ section }) => section === key).map(({ market }) => market),
  })).filter(section => section.markets.length > 0)
}

/** Returns the name of a market as players see it. */
export function marketLabel(
  { description = '' }: BoardMarket,
  definition: MarketDefinition | undefined,
): string {
  if (!definition) return description
  const described = definition.description || description
  // With an override the description wins. Otherwise it is the last resort, after the stat label
  // and the type.
  if (definition.description_override) return described
  return definition.stat_label || definition.type || described
}

/**
 * The group decides before the level: `team_total` gives "team" even at level "athlete". An
 * unlisted group falls through to the level.
 */
function sectionFor({ level = '' }: BoardMarket, definition?: MarketDefinition): SectionKey {
  return SECTION_OF_GROUP[definition?.market_group ?? ''] ?? SECTION_OF_LEVEL[level] ?? 'other'
}

/** Primary markets come first, then the types in their order, then all others. */
function rankOf(definition: MarketDefinition | undefined): number {
  const index = TYPES_IN_ORDER.indexOf(definition?.type ?? '')
  const typeRank = index < 0 ? TYPES_IN_ORDER.length : index
  // Primary markets get 0 to 4 and others 5 to 9, so the ranges can't overlap. A primary "Total"
  // gets 2, a primary market of an unlisted type 4, and a non-primary "Winner" 0 + 4 + 1 = 5.
  return definition?.primary_market ? typeRank : typeRank + TYPES_IN_ORDER.length + 1
}

function liquidityOf({ liquidity }: BoardMarket): number {
  return liquidity ?? 0
}
