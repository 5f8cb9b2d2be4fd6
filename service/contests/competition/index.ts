import type { Kind } from '../core/engagement'
import { create, gameOf } from './game'
import { giveUpPicks } from './picks'
import { detail, legsOn } from './records'
import { grade, standings } from './results'
import { routes } from './routes'
import { example, furnish, seed, seedPlayed } from './seeds'
import { lastCall } from './selections'

/**
 * Players pick outcomes of real games. A pick'em counts the correct picks, a
 * wager contest the profit from stakes.
 */
export const competition: Kind = {
  type: 'competition',
  create,
  detail,
  standings,
  scoreLabel: engagement => (gameOf(engagement).scoring === 'wins' ? 'Wins' : 'Net'),
  record: (_world, engagement) => ({ scoring_mode: gameOf(engagement).scoring }),
  legsOn,
  lastCall,
  onLeave: giveUpPicks,
  grade,
  routes: { competitions: routes },
  example,
  furnish,
  seed,
  seedPlayed,
}
