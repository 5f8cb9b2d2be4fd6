import type { Contest } from '../../sports/state'
import type { World } from '../../world'
import { bestOffer } from '../book'
import { isQuoted } from '../maker'
import type { Pair } from '../pair'
import { pairsOf } from '../settlement'

/** What could go either way. On long shots a parlay would leave next to nothing to take. */
export function contestedPairs(world: World, game: Contest): Pair[] {
  return pairsOf(world, game).filter(pair => {
    const price = bestOffer(pair.outcomes[0]) ?? 0
    return isQuoted(pair) && price >= 35 && price <= 65
  })
}
