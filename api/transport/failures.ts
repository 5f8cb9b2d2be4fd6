/**
 * Error handlers for `catch`. They decide which message the errors of an endpoint have:
 *
 *   players.get('/v1/players/player/me').catch(serverMessage('Unable to get player profile'))
 *
 * Without such a handler, an endpoint throws the HTTP client's own error.
 */
import {
  AccessError,
  ApiError,
  isVerdict,
  NotFoundError,
  RefusedError,
  ServiceFault,
  UnansweredError,
} from './http'

type Rethrow = (failure: unknown) => never

/**
 * Throws an error with the service's message, or with `text` if the response has none. An error without a
 * response body is thrown unchanged.
 */
export function serverMessage(text: string): Rethrow {
  return failure => {
    if (failedBody(failure) === undefined) throw failure
    throw inWords(failure, text)
  }
}

/** Like `serverMessage`, but also replaces the message of an error response without a body. */
export function unwrapped(text = 'Request failed'): Rethrow {
  return failure => {
    if (!(failure instanceof ApiError) || !failure.response) throw failure
    throw inWords(failure, text)
  }
}

/** Like `unwrapped`, but the error keeps its status and response, so that a screen can tell errors apart. */
export function unwrappedWithStatus(text = 'Request failed'): Rethrow {
  return failure => {
    if (!(failure instanceof ApiError) || !failure.response) throw failure
    throw inWords(failure, text, failure)
  }
}

/** Throws an error with the service's message, or else with `text`, even if there was no response. */
export function alwaysMessage(text: string): Rethrow {
  return failure => {
    throw inWords(failure, text)
  }
}

/** Returns the value instead of an error. For requests whose failure must not disturb the player. */
export function fallback<Value>(value: Value): () => Value {
  return () => value
}

/**
 * Returns the body of a refusal, because a refused sign-in says there what was wrong. Throws all other
 * errors: they say nothing about what the player typed.
 */
export function failureBody<Answer>(failure: unknown): Answer {
  const body = failedBody(failure)
  // At sign-in, status 401 means a wrong password.
  const isJudged = isVerdict(failure) || (failure instanceof AccessError && failure.status === 401)
  // A string is a page from a gateway, not a response of the service.
  if (!isJudged || typeof body !== 'object' || body === null) throw failure
  return body as Answer
}

const KINDS = [UnansweredError, NotFoundError, ServiceFault, AccessError, RefusedError]

/**
 * Creates an error with the service's message or `text`. It keeps the class of the original error, which says
 * whether the request was refused, failed or got no response.
 */
function inWords(failure: unknown, text: string, kept?: ApiError): ApiError {
  const Kind = KINDS.find(kind => failure instanceof kind) ?? ApiError
  return new Kind(messageOf(failure) || text, kept)
}

function failedBody(failure: unknown): unknown {
  return failure instanceof ApiError ? failure.response?.data : undefined
}

/** Returns the `message` in the response body, if there is one. */
export function messageOf(failure: unknown): string | undefined {
  const body = failedBody(failure)
  const message =
    typeof body === 'object' && body !== null && 'message' in body ? body.message : undefined
  return typeof message === 'string' ? message : undefined
}
