/**
 * The error styles. Each endpoint ends in one of them, and so always fails the same way:
 *
 *   players.get('/v1/players/player/me').catch(serverMessage('Unable to get player profile'))
 *
 * A call without a `catch` passes the client's own failure on.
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

/** The service's words, else the call's own. A failure without a body passes on unchanged. */
export function serverMessage(text: string): Rethrow {
  return failure => {
    if (failedBody(failure) === undefined) throw failure
    throw inWords(failure, text)
  }
}

/** As `serverMessage`, also for a failed answer without a body. */
export function unwrapped(text = 'Request failed'): Rethrow {
  return failure => {
    if (!(failure instanceof ApiError) || !failure.response) throw failure
    throw inWords(failure, text)
  }
}

/** As `unwrapped`, and the screen can tell failures apart by their status. */
export function unwrappedWithStatus(text = 'Request failed'): Rethrow {
  return failure => {
    if (!(failure instanceof ApiError) || !failure.response) throw failure
    throw inWords(failure, text, failure)
  }
}

/** The service's words, else the call's own, also when no answer came. */
export function alwaysMessage(text: string): Rethrow {
  return failure => {
    throw inWords(failure, text)
  }
}

/** For calls that must never fail their caller. */
export function fallback<Value>(value: Value): () => Value {
  return () => value
}

/** A refused sign-in is an answer: its body says why. What judges nothing that was typed stays a failure. */
export function failureBody<Answer>(failure: unknown): Answer {
  const body = failedBody(failure)
  // Nobody is signed in yet: 401 is what a wrong password is called.
  const isJudged = isVerdict(failure) || (failure instanceof AccessError && failure.status === 401)
  // A page of text is nobody's verdict.
  if (!isJudged || typeof body !== 'object' || body === null) throw failure
  return body as Answer
}

const KINDS = [UnansweredError, NotFoundError, ServiceFault, AccessError, RefusedError]

/** Whatever the words: whether it was a refusal, a failure or silence stays known. */
function inWords(failure: unknown, text: string, kept?: ApiError): ApiError {
  const Kind = KINDS.find(kind => failure instanceof kind) ?? ApiError
  return new Kind(messageOf(failure) || text, kept)
}

function failedBody(failure: unknown): unknown {
  return failure instanceof ApiError ? failure.response?.data : undefined
}

/** What the service says of it, if anything. */
export function messageOf(failure: unknown): string | undefined {
  const body = failedBody(failure)
  const message =
    typeof body === 'object' && body !== null && 'message' in body ? body.message : undefined
  return typeof message === 'string' ? message : undefined
}
