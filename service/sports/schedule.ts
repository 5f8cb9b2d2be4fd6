import { Refusal, type World } from '@quorvex/service/world'
import { ofType } from './contests'
import type { Contest, League } from './state'

/**
 * A league's games of one date, and the dates on which it has any. Dates are told in the given time
 * zone; the service's own is that of the devices around it.
 */
export function leagueDay(world: World, league: League, date: string, timezone?: string) {
  const dayOf = dayIn(timezone)
  const games = inOrder(ofType(world, 'team').filter(game => game.league === league))
  return {
    days: [...new Set(games.map(({ starts_at }) => dayOf(starts_at)))],
    games: games.filter(({ starts_at }) => dayOf(starts_at) === date),
  }
}

/** "2026-03-07", whatever the language of the machine. */
function dayIn(timeZone: string | undefined): (time: number) => string {
  try {
    const format = new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short' })
    return time => format.format(time)
  } catch {
    throw new Refusal(400, `There is no time zone ${timeZone}`)
  }
}

/** The games of some teams that lie ahead, or those that have begun, the nearest first. */
export function scheduleOf(world: World, team_ids: string[], when: 'upcoming' | 'past'): Contest[] {
  const games = ofType(world, 'team').filter(({ competitors }) =>
    competitors.some(({ id }) => team_ids.includes(id)),
  )
  const isUpcoming = ({ starts_at }: Contest) => starts_at > world.clock.now()
  return when === 'upcoming'
    ? inOrder(games.filter(isUpcoming))
    : inOrder(games.filter(game => !isUpcoming(game))).reverse()
}

function inOrder(contests: Contest[]): Contest[] {
  return contests.sort((a, b) => a.starts_at - b.starts_at)
}
