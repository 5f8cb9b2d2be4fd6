import { Refusal, type World } from '@quorvex/service/world'
import { playersIn } from '../state'

const MOST_GUESSES = 10
const PAUSE_MS = 15 * 60_000

/**
 * Counts a guess at a code or password, before it is checked: guesses sent side by side count too.
 * Returns what to call when the guess was right.
 */
export function countGuess(world: World, target: string): () => void {
  const { guesses } = playersIn(world)
  const tries = guesses.get(target) ?? { made: 0 }
  if (tries.made >= MOST_GUESSES) {
    throw new Refusal(429, 'Too many tries. Wait a quarter of an hour, then try again.')
  }
  if (tries.made === 0) {
    guesses.set(target, tries)
    world.clock.at(world.clock.now() + PAUSE_MS, () => {
      if (guesses.get(target) === tries) guesses.delete(target)
    })
  }
  tries.made += 1
  return () => guesses.delete(target)
}
