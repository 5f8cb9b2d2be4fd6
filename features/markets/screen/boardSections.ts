import type { BoardContest, SportsEvent, Tournament } from '@quorvex/api'
import type { GetDefinition } from '@quorvex/exchange/games'
import {
  SCHEDULE_GROUP_LABEL,
  SCHEDULE_GROUP_ORDER,
  scheduleGroup,
} from '@quorvex/exchange/schedule'

/**
 * What a card shows. Contests are listed by id only, so that the list doesn't re-render when prices change.
 * Each card reads its own prices.
 */
export type BoardItem =
  | { kind: 'game'; id: string; event: SportsEvent }
  | { kind: 'match' | 'future' | 'upcoming'; id: string }
  | { kind: 'tournament'; id: string; tournament: Tournament }

export type BoardSection = { title?: string; items: BoardItem[] }

/** Lists the most traded contests. Games without a sports event are left out: their cards would be empty. */
export function popularItems(contests: BoardContest[], events: SportsEvent[]): BoardItem[] {
  return contests.flatMap(({ contest_id, contest_type }): BoardItem[] => {
    const id = String(contest_id)
    if (contest_type === 'tournament') return [{ kind: 'future', id }]
    if (contest_type === 'match') return [{ kind: 'match', id }]
    const event = events.find(({ event_id }) => String(event_id) === id)
    return event ? [{ kind: 'game', id, event }] : []
  })
}

/** Groups a day's games into upcoming, live and finished ones. */
export function gameSections(games: SportsEvent[], now: number): BoardSection[] {
  return withoutEmpty(
    SCHEDULE_GROUP_ORDER.map(group => ({
      title: SCHEDULE_GROUP_LABEL[group],
      items: games
        .filter(event => scheduleGroup(event, now) === group)
        .map(event => ({ kind: 'game', id: String(event.event_id), event })),
    })),
  )
}

/** Groups a league's matches by tournament, the next to start first. Tournaments without matches follow. */
export function tournamentSections(
  contests: BoardContest[],
  getDef: GetDefinition,
): BoardSection[] {
  const inOrder = [...contests].sort(byStart)
  const matches = inOrder.filter(({ contest_type }) => contest_type === 'match')
  const parentOf = ({ parent }: BoardContest) => String(parent?.contest_id)
  const parents = [...new Set(matches.map(parentOf))]

  const matchesOf = (parent: string) => matches.filter(match => parentOf(match) === parent)
  const upcoming = inOrder.filter(
    contest =>
      contest.contest_type === 'tournament' &&
      !isFuture(contest, getDef) &&
      !parents.includes(String(contest.contest_id)),
  )
  return withoutEmpty([
    ...parents.map(parent => ({
      title: matchesOf(parent)[0]?.parent?.title || 'Matches',
      items: matchesOf(parent).map(match => itemOf('match', match)),
    })),
    { title: 'Upcoming', items: upcoming.map(contest => itemOf('upcoming', contest)) },
  ])
}

/** Lists a league's tournaments: those on the board with their prices, and the others with a summary. */
export function futureItems(
  contests: BoardContest[],
  tournaments: Tournament[],
  getDef: GetDefinition,
): BoardItem[] {
  const futures = [...contests].sort(byStart).filter(contest => isFuture(contest, getDef))
  const priced = new Map(futures.map(contest => [String(contest.contest_id), contest]))
  const listed = tournaments.map((tournament): BoardItem => {
    const id = String(tournament.contest_id)
    return priced.has(id) ? { kind: 'future', id } : { kind: 'tournament', id, tournament }
  })
  const known = new Set(listed.map(({ id }) => id))
  const others = futures.filter(({ contest_id }) => !known.has(String(contest_id)))
  return [...listed, ...others.map(contest => itemOf('future', contest))]
}

/** Whether the tournament itself can be traded, not only its matches. */
function isFuture({ contest_type, markets = [] }: BoardContest, getDef: GetDefinition): boolean {
  return (
    contest_type === 'tournament' &&
    markets.some(({ market_id }) => getDef(String(market_id))?.event_type === 'tournament')
  )
}

function itemOf(kind: 'match' | 'future' | 'upcoming', { contest_id }: BoardContest): BoardItem {
  return { kind, id: String(contest_id) }
}

function byStart(one: BoardContest, other: BoardContest): number {
  const startOf = ({ scheduled_datetime = '' }: BoardContest) => Date.parse(scheduled_datetime)
  // If a start is missing, the difference is NaN. Then the contests keep their order.
  return startOf(one) - startOf(other) || 0
}

function withoutEmpty(sections: BoardSection[]): BoardSection[] {
  return sections.filter(({ items }) => items.length > 0)
}
