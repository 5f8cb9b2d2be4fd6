import { NotFoundError, UnansweredError } from '@quorvex/api'

const NO_CONNECTION = 'We couldn’t reach Quorvex. Check your connection and try again.'

/** The words for a failed call: the service's own where it gave some. */
export function errorMessage(error: unknown, fallback = 'Something went wrong.'): string {
  if (error instanceof UnansweredError) return NO_CONNECTION
  const { message, response } = fieldsOf(error)
  const body = fieldsOf(fieldsOf(response).data)
  const words = [body.message, body.error, message].find(text => typeof text === 'string')
  return words ?? fallback
}

function fieldsOf(value: unknown): Record<string, unknown> {
  return typeof value === 'object' && value !== null ? (value as Record<string, unknown>) : {}
}

/** Asking again doesn't help then: the record is another player's, or there never was one. */
export function isNotFound(error: unknown): boolean {
  return error instanceof NotFoundError
}
