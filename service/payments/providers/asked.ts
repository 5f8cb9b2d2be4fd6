import { randomBytes } from 'node:crypto'
import type { World } from '@quorvex/service/world'
import { type Asked, type Method, paymentsIn, type Transfer } from '../state'

/** Opens a provider's page for one question, and answers its address: only the player has it. */
export function ask(world: World, asked: Asked, origin: string): string {
  const key = randomBytes(24).toString('base64url')
  paymentsIn(world).asked.set(key, asked)
  // In the query, which no log keeps.
  return `${origin}/providers/page?key=${key}`
}

/** The question is settled: its page has nothing more to ask. */
export function forget(world: World, about: Transfer | Method) {
  const { asked } = paymentsIn(world)
  for (const [key, question] of asked) {
    if (Object.values(question).includes(about)) asked.delete(key)
  }
}
