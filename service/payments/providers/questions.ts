import { randomBytes } from 'node:crypto'
import type { World } from '@quorvex/service/world'
import { type Method, type PageQuestion, paymentsIn, type Transfer } from '../state'

/** Creates a provider's page that asks the player one question. Returns its URL, which nobody else knows. */
export function createPage(world: World, asked: PageQuestion, origin: string): string {
  const key = randomBytes(24).toString('base64url')
  paymentsIn(world).pageQuestions.set(key, asked)
  // The key is in the query, because logs contain only the path.
  return `${origin}/providers/page?key=${key}`
}

/**
 * Removes the question about a transfer or payment method. Its page then says
 * that there is nothing left to do.
 */
export function removePage(world: World, about: Transfer | Method) {
  const { pageQuestions } = paymentsIn(world)
  for (const [key, question] of pageQuestions) {
    if (Object.values(question).includes(about)) pageQuestions.delete(key)
  }
}
