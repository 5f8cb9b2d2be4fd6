import type { ContestKind } from '../core/engagement'
import { competitionOf, create } from './competition'
import { removePicksOfLeaver } from './picks'
import { detail, legsOn } from './records'
import { grade, standings } from './results'
import { routes } from './routes'
import { completeDraft, exampleFields, seed, seedPlayed } from './seeds'
import { latestEntryTime } from './selections'

/**
 * Players pick outcomes of real games. A pick'em counts the correct picks, a
 * wager contest the profit from stakes.
 */
export const competition: ContestKind = {
  type: 'competition',
  create,
  detail,
  standings,
  scoreLabel: engagement => (competitionOf(engagement).scoring === 'wins' ? 'Wins' : 'Net'),
  record: (_world, engagement) => ({ scoring_mode: competitionOf(engagement).scoring }),
  legsOn,
  latestEntryTime,
  onLeave: removePicksOfLeaver,
  grade,
  routes: { competitions: routes },
  exampleFields,
  completeDraft,
  seed,
  seedPlayed,
}
