import type { SportsEvent, SportsTeam } from '@quorvex/api'
import { normalizeForSearch } from './normalizeForSearch'

/** A division or conference by which a day's games can be filtered. */
export type TeamFilterGroup = {
  /** "div:" or "conf:" and the label, for use in a URL. */
  value: string
  label: string
  kind: 'division' | 'conference'
  /** How many games have a team of this group. */
  count: number
  /** The division that a conference belongs to. */
  parent?: string
}

export type TeamFilterOptions = {
  /** Divisions first. */
  groups: TeamFilterGroup[]
  hasRanked: boolean
}

export type TeamFilterValue = {
  group?: string
  rankedOnly: boolean
}

type GroupKind = TeamFilterGroup['kind']

const FIELDS = { division: 'division', conference: 'sub_division' } as const
const PREFIXES = { division: 'div', conference: 'conf' } as const

export function deriveTeamFilters(games: SportsEvent[] = []): TeamFilterOptions {
  const groupsOf = (kind: GroupKind): TeamFilterGroup[] => {
    const counts = countEach(games.flatMap(game => [...groupsIn(game, kind)]))
    // A filter with a single group would exclude nothing.
    if (counts.length < 2) return []
    return counts.map(([label, count]) => ({
      value: `${PREFIXES[kind]}:${label}`,
      label,
      kind,
      count,
      parent: kind === 'conference' ? divisionOf(label, games) : undefined,
    }))
  }
  return {
    groups: [...groupsOf('division'), ...groupsOf('conference')],
    hasRanked: games.some(hasRankedTeam),
  }
}

/** Removes the parts of a filter that this day doesn't offer: no chip is shown to switch them off. */
export function withoutUnofferedFilters(
  { group, rankedOnly }: TeamFilterValue,
  { groups, hasRanked }: TeamFilterOptions,
): TeamFilterValue {
  const isOffered = groups.some(({ value }) => value === group)
  return { group: isOffered ? group : undefined, rankedOnly: rankedOnly && hasRanked }
}

export function applyTeamFilters(
  games: SportsEvent[] = [],
  { group, rankedOnly }: TeamFilterValue,
): SportsEvent[] {
  const { kind, label } = parseGroup(group)
  return games.filter(
    game => (!rankedOnly || hasRankedTeam(game)) && (!label || groupsIn(game, kind).has(label)),
  )
}

/** Returns the games that contain each word of the query in a team's name, its city or the game's title. */
export function applyGameSearch(games: SportsEvent[] = [], query: string): SportsEvent[] {
  if (!query.trim()) return games
  const words = normalizeForSearch(query).split(/\s+/)
  return games.filter(game => {
    const text = searchText(game)
    return words.every(word => text.includes(word))
  })
}

function parseGroup(group = ''): { kind: GroupKind; label?: string } {
  const [, prefix, label] = /^(div|conf):(.+)$/.exec(group) ?? []
  return { kind: prefix === PREFIXES.division ? 'division' : 'conference', label }
}

function searchText(game: SportsEvent): string {
  const teams = teamsOf(game).flatMap(({ name, market_name, abbreviation, city }) => [
    name,
    market_name,
    abbreviation,
    city,
  ])
  return normalizeForSearch([...teams, game.event_title, game.title].filter(Boolean).join(' '))
}

function teamsOf({ away, home }: SportsEvent): SportsTeam[] {
  return [away, home].flatMap(team => team ?? [])
}

function groupsIn(game: SportsEvent, kind: GroupKind): Set<string> {
  return new Set(teamsOf(game).flatMap(team => team[FIELDS[kind]] || []))
}

function hasRankedTeam(game: SportsEvent): boolean {
  return teamsOf(game).some(({ rank = 0 }) => rank > 0)
}

/** Returns the division of most teams in the conference, because the sports data misplaces some teams. */
function divisionOf(conference: string, games: SportsEvent[]): string | undefined {
  const teams = games.flatMap(teamsOf).filter(team => team.sub_division === conference)
  const [mostFrequent] = countEach(teams.flatMap(({ division }) => division || []))
  return mostFrequent?.[0]
}

/** Counts how often each name occurs, the most frequent first. */
function countEach(names: string[]): [name: string, count: number][] {
  const counts = new Map<string, number>()
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1)
  return [...counts].sort(
    ([one, oneCount], [other, otherCount]) => otherCount - oneCount || one.localeCompare(other),
  )
}
