import { randomInt } from 'node:crypto'
import type { World } from '@quorvex/service/world'
import { spelled } from '../accounts'
import { playersIn } from '../state'

/** A code is good for this long. */
export const CODE_LIFE_MS = 10 * 60_000

/**
 * Texts or mails a five-digit code. Nothing leaves this machine: the latest code of each phone and
 * address waits where the controls read it.
 */
export function sendCode(world: World, to: string): string {
  const code = String(randomInt(100_000)).padStart(5, '0')
  playersIn(world).sentCodes.set(to, code)
  return code
}

/** `to` as people write it: a phone number with its blanks, an address in capitals. */
export function latestCode(world: World, to: string): string | undefined {
  return playersIn(world).sentCodes.get(spelled(to.includes('@') ? 'email' : 'phone', to))
}
