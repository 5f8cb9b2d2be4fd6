import type { Kind } from '../core/engagement'
import { gradeInTime } from '../core/stages'
import { newTournament } from '../tournament/example'
import { tournamentMoves } from '../tournament/moves'
import { startOf } from '../tournament/tree'
import { dropBrackets, startBracket } from './brackets'
import { create, playOf } from './play'
import { detail } from './records'
import { eventRoutes, routes } from './routes'
import { grade, standings } from './scores'
import { seed } from './seeds'

const HOUR = 3_600_000

/** Players predict the winner of every match of a tournament before it starts. */
export const bracket: Kind = {
  type: 'bracket',
  create,
  detail,
  standings,
  scoreLabel: () => 'Points',
  record: (_world, engagement) => ({
    participant_count: playOf(engagement).brackets.length,
  }),
  legsOn: (engagement, contest_id) =>
    playOf(engagement).tree.tournament.contest_id === contest_id
      ? [{ title: 'A winner for every match' }]
      : [],
  lastCall: (world, engagement) => startOf(world, playOf(engagement)),
  onJoin: startBracket,
  onLeave: dropBrackets,
  onLock: (world, engagement) => {
    gradeInTime(world, engagement, world.clock.now() + HOUR, HOUR)
  },
  grade,
  routes: { competitions: routes, events: eventRoutes },
  example: (world, { bracket_id = newTournament(world) }) => ({ bracket_id, buy_in: 10 }),
  moves: tournamentMoves(playOf),
  seed,
}
