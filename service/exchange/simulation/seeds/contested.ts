import type { Contest } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { pairsOf } from '../../core/settlement'
import { bestOffer } from '../../core/trading/book'
import type { Pair } from '../../state'
import { isQuoted } from '../maker'

/**
 * Returns the pairs on which both outcomes have a fair chance. A parlay of long shots would leave
 * other players almost nothing to take.
 */
export function contestedPairs(world: World, game: Contest): Pair[] {
  return pairsOf(world, game).filter(pair => {
    const price = bestOffer(pair.outcomes[0]) ?? 0
    return isQuoted(pair) && price >= 35 && price <= 65
  })
}
