import { Refusal, type World } from '@quorvex/service/world'
import { ofType } from './contests'
import type { Contest, League } from './state'

/**
 * Returns a league's games on a date, and all dates on which it has any. The dates are in the given time
 * zone, or by default in the service's own.
 */
export function gamesOnDate(world: World, league: League, date: string, timezone?: string) {
  const dayOf = dateFormatter(timezone)
  const games = sortByStart(ofType(world, 'team').filter(game => game.league === league))
  return {
    days: [...new Set(games.map(({ starts_at }) => dayOf(starts_at)))],
    games: games.filter(({ starts_at }) => dayOf(starts_at) === date),
  }
}

/** Returns a function that formats a time as a date like "2026-03-07". The Swedish locale has this format. */
function dateFormatter(timeZone: string | undefined): (time: number) => string {
  try {
    const format = new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short' })
    return time => format.format(time)
  } catch {
    throw new Refusal(400, `There is no time zone ${timeZone}`)
  }
}

/** Returns the future games of some teams, or their past ones. Those nearest to the present come first. */
export function gamesOfTeams(
  world: World,
  team_ids: string[],
  when: 'upcoming' | 'past',
): Contest[] {
  const games = ofType(world, 'team').filter(({ competitors }) =>
    competitors.some(({ id }) => team_ids.includes(id)),
  )
  const isUpcoming = ({ starts_at }: Contest) => starts_at > world.clock.now()
  return when === 'upcoming'
    ? sortByStart(games.filter(isUpcoming))
    : sortByStart(games.filter(game => !isUpcoming(game))).reverse()
}

function sortByStart(contests: Contest[]): Contest[] {
  return contests.sort((a, b) => a.starts_at - b.starts_at)
}
