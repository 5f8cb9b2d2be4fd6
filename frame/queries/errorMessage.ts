import { NotFoundError, UnansweredError } from '@quorvex/api'

const NO_CONNECTION = 'We couldn’t reach Quorvex. Check your connection and try again.'
const TOO_MANY = 'Too many tries. Wait a little, then try again.'

/** What a program says of an answer without words, ours or one between the services: it is for consoles. */
const FOR_CONSOLES = /^Request failed with status code \d+$/

/** The words for a failed call: the service's own where it gave some. */
export function errorMessage(error: unknown, fallback = 'Something went wrong.'): string {
  if (error instanceof UnansweredError) return NO_CONNECTION
  const { message, response, status } = fieldsOf(error)
  const body = fieldsOf(fieldsOf(response).data)
  const words = [body.message, body.error, message].find(isForPlayers)
  return words ?? (status === 429 ? TOO_MANY : fallback)
}

function isForPlayers(words: unknown): words is string {
  return typeof words === 'string' && !FOR_CONSOLES.test(words)
}

function fieldsOf(value: unknown): Record<string, unknown> {
  return typeof value === 'object' && value !== null ? (value as Record<string, unknown>) : {}
}

/** Asking again doesn't help then: the record is another player's, or there never was one. */
export function isNotFound(error: unknown): boolean {
  return error instanceof NotFoundError
}
