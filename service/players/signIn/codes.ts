import { randomInt } from 'node:crypto'
import type { World } from '@quorvex/service/world'
import { normalise } from '../accounts'
import { playersIn } from '../state'

/** How long a code is valid. */
export const CODE_LIFE_MS = 10 * 60_000

/**
 * Creates a five-digit code. The local service doesn't send it: tests read the latest code of a phone
 * number or e-mail address through `/control/codes`.
 */
export function sendCode(world: World, to: string): string {
  const code = String(randomInt(100_000)).padStart(5, '0')
  playersIn(world).sentCodes.set(to, code)
  return code
}

/** `to` can have any spelling, such as "(555) 123-4567". */
export function latestCode(world: World, to: string): string | undefined {
  return playersIn(world).sentCodes.get(normalise(to.includes('@') ? 'email' : 'phone', to))
}
