import { ApiError, NotFoundError, SignedOutError } from '@quorvex/api'

const NO_CONNECTION = 'We couldn’t reach Quorvex. Check your connection and try again.'

const SESSION_EXPIRED = 'Your session has expired. Sign out and in again, then try once more.'

const NOT_CONFIRMED = 'We couldn’t confirm that you’re signed in. Try again.'

/** Errors by these names are thrown with words for the player; others are the code's own. */
const WORDED = ['Error', 'ApiError']

/** Also among those are some that speak to developers. */
const FOR_DEVELOPERS =
  /^(Request failed with status code|Missing headers|\W*\[.* data is undefined$)/

/**
 * The words for a failed call: the service's own where it gave some, ours where the failure has only
 * words that no player could use.
 */
export function errorMessage(error: unknown, fallback = 'Something went wrong.'): string {
  if (!isRecord(error)) return fallback
  const { name = 'Error', message } = error
  if (name === 'UnansweredError') return NO_CONNECTION
  // The session has ended, which is told beside this, or the service was too far away to renew it.
  if (error instanceof SignedOutError && !error.response) return NOT_CONFIRMED
  // The session tells of a 403 itself, without the answer.
  if (error.status === 403 && !error.response) return SESSION_EXPIRED
  const response = isRecord(error.response) ? error.response : {}
  const body = isRecord(response.data) ? response.data : {}
  const texts = [body.message, body.error, WORDED.includes(String(name)) && message]
  const text = texts.find(text => typeof text === 'string')
  return text === undefined || FOR_DEVELOPERS.test(text) ? fallback : text
}

/**
 * Why a page can't be read. A service that broke down has no words for players: only one that refused
 * has.
 */
export function whyUnread(error: unknown): string {
  const hasBrokenDown = error instanceof ApiError && (error.status ?? 0) >= 500
  return errorMessage(hasBrokenDown ? undefined : error, 'Something went wrong on our end.')
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null
}

/** Asking again doesn't help then: the record is another player's, or there never was one. */
export function isNotFound(error: unknown): boolean {
  return error instanceof NotFoundError
}
