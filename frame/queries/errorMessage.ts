import { NotFoundError, UnansweredError } from '@quorvex/api'

const NO_CONNECTION = 'We couldn’t reach Quorvex. Check your connection and try again.'
const TOO_MANY_REQUESTS = 'Too many tries. Wait a little, then try again.'

/** The default message of an HTTP client, ours or one between the services. It isn't meant for players. */
const CLIENT_MESSAGE = /^Request failed with status code \d+$/

/** Returns a text that tells the player why a request has failed: the service's message, if it sent one. */
export function errorMessage(error: unknown, fallback = 'Something went wrong.'): string {
  if (error instanceof UnansweredError) return NO_CONNECTION
  const { message, response, status } = fieldsOf(error)
  const body = fieldsOf(fieldsOf(response).data)
  const text = [body.message, body.error, message].find(isForPlayers)
  return text ?? (status === 429 ? TOO_MANY_REQUESTS : fallback)
}

function isForPlayers(text: unknown): text is string {
  return typeof text === 'string' && !CLIENT_MESSAGE.test(text)
}

function fieldsOf(value: unknown): Record<string, unknown> {
  return typeof value === 'object' && value !== null ? (value as Record<string, unknown>) : {}
}

/** Whether the record doesn't exist or belongs to another player. A retry doesn't help. */
export function isNotFound(error: unknown): boolean {
  return error instanceof NotFoundError
}
