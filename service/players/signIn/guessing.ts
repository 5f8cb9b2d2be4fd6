import { Refusal, type World } from '@quorvex/service/world'
import { playersIn } from '../state'

const MOST_GUESSES = 10
const PAUSE_MS = 15 * 60_000

/**
 * Counts an attempt to enter a code or password. It must be called before the check, so that parallel
 * attempts count too. Returns a function that resets the count, for a correct attempt.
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
