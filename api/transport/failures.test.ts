/*
 * Checks what the handlers do with a failed request: which message the thrown error has, whether
 * it keeps its class and details, and when the response body is returned instead. Most errors are
 * built directly and shared between tests, which works because a handler throws either the same
 * object or a new one. The sign-in cases start from a stubbed `fetch` response, so their errors
 * are those that `request` throws.
 */
import {
  alwaysMessage,
  failureBody,
  serverMessage,
  unwrapped,
  unwrappedWithStatus,
} from './failures'
import { ApiError, request, UnansweredError } from './http'

const THEIRS = 'Game is over'
const OURS = 'Unable to join'
const UNCHANGED = 'the failure itself'

const withMessage = answered({ message: THEIRS })
const withoutMessage = answered({ message: '', error: 'gone' })
const withoutBody = answered(undefined)
/**
 * Without a second argument, the error has no `response` at all, unlike `withoutBody`, whose
 * response merely has no data. Of the four handlers, only `alwaysMessage` replaces this message.
 */
const noAnswer = new ApiError('Network Error')

test.each([
  // For an error response with a message, without a message, without a body, and for no response at all.
  ['for responses with a body', serverMessage(OURS), [THEIRS, OURS, UNCHANGED, UNCHANGED]],
  ['for all responses', unwrapped(OURS), [THEIRS, OURS, OURS, UNCHANGED]],
  ['for all responses, with status,', unwrappedWithStatus(OURS), [THEIRS, OURS, OURS, UNCHANGED]],
  ['for all errors', alwaysMessage(OURS), [THEIRS, OURS, OURS, OURS]],
])('the error handler %s sets the right message', (_style, rethrow, said) => {
  // The order of these errors must match the order of the four expected results in each row of the
  // table.
  const outcomes = [withMessage, withoutMessage, withoutBody, noAnswer].map(failure => {
    const thrown = thrownBy(() => rethrow(failure))
    return thrown === failure ? UNCHANGED : thrown.message
  })
  expect(outcomes).toEqual(said)
})

test('only one of the error handlers keeps the status and the response', () => {
  const { status, response } = withMessage
  expect(thrownBy(() => unwrappedWithStatus()(withMessage))).toMatchObject({ status, response })
  for (const rethrow of [serverMessage(OURS), unwrapped(), alwaysMessage(OURS)]) {
    // A new error gets `status` and `response` only when the old error is passed on as `kept`,
    // which `unwrappedWithStatus` alone does. The other handlers leave `name` as the single
    // enumerable key.
    expect(Object.keys(thrownBy(() => rethrow(withMessage)))).toEqual(['name'])
  }
})

test('an UnansweredError stays one when its message is replaced', () => {
  const lost = new UnansweredError('Request failed with status code 504', {
    status: 504,
    response: { status: 504, data: '<html>' },
  })
  // The string '<html>' has no `message`, so each handler uses OURS. The class must survive this,
  // because it tells callers that the service may have processed the request all the same.
  for (const rethrow of [serverMessage(OURS), unwrapped(OURS), alwaysMessage(OURS)]) {
    expect(thrownBy(() => rethrow(lost))).toBeInstanceOf(UnansweredError)
  }
  expect(thrownBy(() => failureBody(lost))).toBe(lost)
})

const verdict = { result: 'fail', message: THEIRS }

test.each<[string, number, unknown, boolean]>([
  ['a refused sign-in (400) returns the response body', 400, verdict, true],
  ['a wrong password (401) returns the response body', 401, verdict, true],
  ['an account on hold (403) throws', 403, verdict, false],
  ['too many requests (429) throw', 429, verdict, false],
  ['an error inside the service (500) throws', 500, verdict, false],
  ['a gateway error (503) throws', 503, verdict, false],
  ['an HTML page instead of a refusal throws', 400, '<html>', false],
  ['a refusal without a body throws', 400, undefined, false],
])('%s', async (_case, status, data, isJudged) => {
  jest
    .spyOn(globalThis, 'fetch')
    .mockResolvedValueOnce(new Response(data === undefined ? '' : JSON.stringify(data), { status }))
  // Turns the rejection into a value. If the request succeeded, `failure` would be the response
  // data and not an ApiError, and `thrownBy` would not accept it.
  const failure = await request({ method: 'POST', url: 'https://quorvex.test/' }).catch(
    thrown => thrown,
  )
  if (isJudged) expect(failureBody(failure)).toEqual(data)
  else expect(thrownBy(() => failureBody(failure))).toBe(failure)
})

/**
 * `data` may be undefined: the error then still has a response with status 409.
 */
function answered(data: unknown): ApiError {
  return new ApiError('Request failed with status code 409', {
    status: 409,
    response: { status: 409, data },
  })
}

function thrownBy(run: () => unknown): ApiError {
  try {
    run()
  } catch (error) {
    if (error instanceof ApiError) return error
  }
  // Outside the `try`, so that the `catch` above can't swallow it.
  throw new Error('No ApiError was thrown')
}
