import { LEAGUES } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { offExchangeTournamentsIn } from './tree'

const DAY = 24 * 3_600_000

/**
 * Creates a tournament with eight players that isn't on the exchange. Only the contest's
 * organiser, or a test, can say who has won.
 */
export function newTournament(world: World): string {
  const contest_id = world.newId()
  const league = LEAGUES.find(({ sport }) => sport.name === 'tennis')
  offExchangeTournamentsIn(world).set(contest_id, {
    contest_id,
    competitors: league?.competitors.slice(0, 8) ?? [],
    title: 'Invitational Eight',
    starts_at: world.clock.now() + DAY,
  })
  return contest_id
}
