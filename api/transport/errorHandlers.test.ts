/*
 * Runs the error handlers on prepared errors and compares what they throw with the input: the same
 * object, or a new error with another message, class or set of fields. The handlers create new
 * errors instead of changing the prepared ones, so the tests can share them. Sign-in refusals take
 * a longer path: a stubbed `fetch` response goes through `request`, so that the HTTP client itself
 * chooses the error class that `refusalBody` gets.
 */
import {
  alwaysMessage,
  messageWithStatus,
  refusalBody,
  responseMessage,
  serverMessage,
} from './errorHandlers'
import { ApiError, request, UnansweredError } from './http'

const SERVICE_MESSAGE = 'Game is over'
const OWN_MESSAGE = 'Unable to join'
const UNCHANGED = 'the failure itself'

const withMessage = errorResponse({ message: SERVICE_MESSAGE })
/**
 * An empty message counts as none, because `withMessage` in the handlers uses `||`: '' gives way
 * to OWN_MESSAGE. The text in `error` isn't used instead.
 */
const withoutMessage = errorResponse({ message: '', error: 'gone' })
/**
 * This error has a response, but its data is undefined. Here `serverMessage` and `responseMessage`
 * differ: the first rethrows the error, the second replaces its message.
 */
const withoutBody = errorResponse(undefined)
const noResponse = new ApiError('Network Error')

test.each([
  // For an error response with a message, without a message, without a body, and for no response at all.
  [
    'for responses with a body',
    serverMessage(OWN_MESSAGE),
    [SERVICE_MESSAGE, OWN_MESSAGE, UNCHANGED, UNCHANGED],
  ],
  [
    'for all responses',
    responseMessage(OWN_MESSAGE),
    [SERVICE_MESSAGE, OWN_MESSAGE, OWN_MESSAGE, UNCHANGED],
  ],
  [
    'for all responses, with status,',
    messageWithStatus(OWN_MESSAGE),
    [SERVICE_MESSAGE, OWN_MESSAGE, OWN_MESSAGE, UNCHANGED],
  ],
  [
    'for all errors',
    alwaysMessage(OWN_MESSAGE),
    [SERVICE_MESSAGE, OWN_MESSAGE, OWN_MESSAGE, OWN_MESSAGE],
  ],
])('the error handler %s sets the right message', (_style, handleError, expected) => {
  const outcomes = [withMessage, withoutMessage, withoutBody, noResponse].map(failure => {
    const thrown = thrownBy(() => handleError(failure))
    // Compares identity, because a copy with the same message must not count as unchanged.
    return thrown === failure ? UNCHANGED : thrown.message
  })
  expect(outcomes).toEqual(expected)
})

test('only one of the error handlers keeps the status and the response', () => {
  const { status, response } = withMessage
  expect(thrownBy(() => messageWithStatus()(withMessage))).toMatchObject({ status, response })
  for (const handleError of [
    serverMessage(OWN_MESSAGE),
    responseMessage(),
    alwaysMessage(OWN_MESSAGE),
  ]) {
    // The constructor assigns `name`, which makes it an enumerable key, while `message` isn't
    // enumerable. It assigns `status` and `response` only if they are given, so keeping either
    // would add a key here.
    expect(Object.keys(thrownBy(() => handleError(withMessage)))).toEqual(['name'])
  }
})

test('an UnansweredError stays one when its message is replaced', () => {
  const unanswered = new UnansweredError('Request failed with status code 504', {
    status: 504,
    response: { status: 504, data: '<html>' },
  })
  for (const handleError of [
    serverMessage(OWN_MESSAGE),
    responseMessage(OWN_MESSAGE),
    alwaysMessage(OWN_MESSAGE),
  ]) {
    expect(thrownBy(() => handleError(unanswered))).toBeInstanceOf(UnansweredError)
  }
  expect(thrownBy(() => refusalBody(unanswered))).toBe(unanswered)
})

const refusal = { result: 'fail', message: SERVICE_MESSAGE }

test.each<[string, number, unknown, boolean]>([
  ['a refused sign-in (400) returns the response body', 400, refusal, true],
  ['a wrong password (401) returns the response body', 401, refusal, true],
  ['an account on hold (403) throws', 403, refusal, false],
  ['too many requests (429) throw', 429, refusal, false],
  ['an error inside the service (500) throws', 500, refusal, false],
  ['a gateway error (503) throws', 503, refusal, false],
  ['an HTML page instead of a refusal throws', 400, '<html>', false],
  ['a refusal without a body throws', 400, undefined, false],
])('%s', async (_case, status, data, isRefusal) => {
  // JSON.stringify turns '<html>' into a quoted JSON string, which is parsed back to a string. So
  // this case gets as far as the check of the body's type.
  jest
    .spyOn(globalThis, 'fetch')
    .mockResolvedValueOnce(new Response(data === undefined ? '' : JSON.stringify(data), { status }))
  const failure = await request({ method: 'POST', url: 'https://quorvex.test/' }).catch(
    thrown => thrown,
  )
  if (isRefusal) expect(refusalBody(failure)).toEqual(data)
  else expect(thrownBy(() => refusalBody(failure))).toBe(failure)
})

function errorResponse(data: unknown): ApiError {
  return new ApiError('Request failed with status code 409', {
    status: 409,
    response: { status: 409, data },
  })
}

function thrownBy(run: () => unknown): ApiError {
  try {
    run()
  } catch (error) {
    // Any other exception, or none, leads to the throw below, so a handler that returns normally
    // fails the test.
    if (error instanceof ApiError) return error
  }
  throw new Error('No ApiError was thrown')
}
