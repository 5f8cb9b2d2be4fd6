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
  isInputRefused,
  NotFoundError,
  RefusedError,
  ServiceFault,
  UnansweredError,
} from './http'

type ErrorHandler = (failure: unknown) => never

/**
 * Throws an error with the service's message, or with `text` if the response has none. An error without a
 * response body is thrown unchanged.
 */
export function serverMessage(text: string): ErrorHandler {
  return failure => {
    if (errorBody(failure) === undefined) throw failure
    throw withMessage(failure, text)
  }
}

/** Like `serverMessage`, but also replaces the message of an error response without a body. */
export function responseMessage(text = 'Request failed'): ErrorHandler {
  return failure => {
    if (!(failure instanceof ApiError) || !failure.response) throw failure
    throw withMessage(failure, text)
  }
}

/** Like `responseMessage`, but the error keeps its status and response, so screens can tell errors apart. */
export function messageWithStatus(text = 'Request failed'): ErrorHandler {
  return failure => {
    if (!(failure instanceof ApiError) || !failure.response) throw failure
    throw withMessage(failure, text, failure)
  }
}

/** Throws an error with the service's message, or else with `text`, even if there was no response. */
export function alwaysMessage(text: string): ErrorHandler {
  return failure => {
    throw withMessage(failure, text)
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
export function refusalBody<Body>(failure: unknown): Body {
  const body = errorBody(failure)
  // At sign-in, status 401 means a wrong password.
  const isRefusal =
    isInputRefused(failure) || (failure instanceof AccessError && failure.status === 401)
  // A string is a page from a gateway, not a response of the service.
  if (!isRefusal || typeof body !== 'object' || body === null) throw failure
  return body as Body
}

const ERROR_CLASSES = [UnansweredError, NotFoundError, ServiceFault, AccessError, RefusedError]

/**
 * Creates an error with the service's message or `text`. It keeps the class of the original error, which says
 * whether the request was refused, failed or got no response.
 */
function withMessage(failure: unknown, text: string, details?: ApiError): ApiError {
  const ErrorClass = ERROR_CLASSES.find(kind => failure instanceof kind) ?? ApiError
  return new ErrorClass(messageOf(failure) || text, details)
}

function errorBody(failure: unknown): unknown {
  return failure instanceof ApiError ? failure.response?.data : undefined
}

/** Returns the `message` in the response body, if there is one. */
export function messageOf(failure: unknown): string | undefined {
  const body = errorBody(failure)
  const message =
    typeof body === 'object' && body !== null && 'message' in body ? body.message : undefined
  return typeof message === 'string' ? message : undefined
}
