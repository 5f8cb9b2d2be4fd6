/*
 * Defines the bracket contest for the contest core, which calls these functions as a contest is
 * created, joined, locked and graded. Joining starts a bracket and leaving removes all brackets of
 * the player.
 */
import type { ContestKind } from '../core/engagement'
import { retryGrading } from '../core/stages'
import { tournamentMoves } from '../tournament/moves'
import { newTournament } from '../tournament/newTournament'
import { startTimeOf } from '../tournament/tree'
import { removeBrackets, startBracket } from './brackets'
import { bracketContestOf, create } from './play'
import { detail } from './records'
import { eventRoutes, routes } from './routes'
import { grade, standings } from './scores'
import { seed } from './seeds'

const HOUR = 3_600_000

/** Players predict the winner of every match of a tournament before it starts. */
export const bracket: ContestKind = {
  type: 'bracket',
  create,
  detail,
  standings,
  scoreLabel: () => 'Points',
  // Counts brackets, so a player with two of them counts twice.
  record: (_world, engagement) => ({
    participant_count: bracketContestOf(engagement).brackets.length,
  }),
  legsOn: (engagement, contest_id) =>
    bracketContestOf(engagement).tree.tournament.contest_id === contest_id
      ? [{ title: 'A winner for every match' }]
      : [],
  latestEntryTime: (world, engagement) => startTimeOf(world, bracketContestOf(engagement)),
  onJoin: startBracket,
  onLeave: removeBrackets,
  // The matches are still to be played when entries lock, and `grade` returns nothing until the
  // tournament is decided. Grading is therefore put off by an hour.
  onLock: (world, engagement) => {
    retryGrading(world, engagement, world.clock.now() + HOUR, HOUR)
  },
  grade,
  routes: { competitions: routes, events: eventRoutes },
  // The default runs only if no `bracket_id` is given, so a tournament is made just when one is
  // needed.
  exampleFields: (world, { bracket_id = newTournament(world) }) => ({ bracket_id, buy_in: 10 }),
  moves: tournamentMoves(bracketContestOf),
  seed,
}
