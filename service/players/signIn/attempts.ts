import { Refusal, type World } from '@quorvex/service/world'
import { playersIn } from '../state'

const MAX_ATTEMPTS = 10
const LOCKOUT_MS = 15 * 60_000

/**
 * Counts an attempt to enter a code or password. It must be called before the check, so that parallel
 * attempts count too. Returns a function that resets the count, for a correct attempt.
 */
export function countAttempt(world: World, target: string): () => void {
  const { attempts } = playersIn(world)
  const tries = attempts.get(target) ?? { count: 0 }
  if (tries.count >= MAX_ATTEMPTS) {
    throw new Refusal(429, 'Too many tries. Wait a quarter of an hour, then try again.')
  }
  if (tries.count === 0) {
    attempts.set(target, tries)
    world.clock.schedule(world.clock.now() + LOCKOUT_MS, () => {
      if (attempts.get(target) === tries) attempts.delete(target)
    })
  }
  tries.count += 1
  return () => attempts.delete(target)
}
