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
const noAnswer = new ApiError('Network Error')

test.each([
  // For an error response with a message, without a message, without a body, and for no response at all.
  ['serverMessage', serverMessage(OURS), [THEIRS, OURS, UNCHANGED, UNCHANGED]],
  ['unwrapped', unwrapped(OURS), [THEIRS, OURS, OURS, UNCHANGED]],
  ['unwrappedWithStatus', unwrappedWithStatus(OURS), [THEIRS, OURS, OURS, UNCHANGED]],
  ['alwaysMessage', alwaysMessage(OURS), [THEIRS, OURS, OURS, OURS]],
])('%s says', (_style, rethrow, said) => {
  const outcomes = [withMessage, withoutMessage, withoutBody, noAnswer].map(failure => {
    const thrown = thrownBy(() => rethrow(failure))
    return thrown === failure ? UNCHANGED : thrown.message
  })
  expect(outcomes).toEqual(said)
})

test('only unwrappedWithStatus lets a screen see the answer', () => {
  const { status, response } = withMessage
  expect(thrownBy(() => unwrappedWithStatus()(withMessage))).toMatchObject({ status, response })
  for (const rethrow of [serverMessage(OURS), unwrapped(), alwaysMessage(OURS)]) {
    expect(Object.keys(thrownBy(() => rethrow(withMessage)))).toEqual(['name'])
  }
})

test('the words of a call never hide that nobody answered', () => {
  const lost = new UnansweredError('Request failed with status code 504', {
    status: 504,
    response: { status: 504, data: '<html>' },
  })
  for (const rethrow of [serverMessage(OURS), unwrapped(OURS), alwaysMessage(OURS)]) {
    expect(thrownBy(() => rethrow(lost))).toBeInstanceOf(UnansweredError)
  }
  expect(thrownBy(() => failureBody(lost))).toBe(lost)
})

const verdict = { result: 'fail', message: THEIRS }

test.each<[string, number, unknown, boolean]>([
  ['a refusal', 400, verdict, true],
  ['a wrong password', 401, verdict, true],
  ['an account on hold', 403, verdict, false],
  ['too many tries', 429, verdict, false],
  ['a fault', 500, verdict, false],
  ['a gateway that is down', 503, verdict, false],
  ['a page', 400, '<html>', false],
  ['nothing', 400, undefined, false],
])('what was typed is judged by a refusal alone: %s', async (_case, status, data, isJudged) => {
  jest
    .spyOn(globalThis, 'fetch')
    .mockResolvedValueOnce(new Response(data === undefined ? '' : JSON.stringify(data), { status }))
  const failure = await request({ method: 'POST', url: 'https://quorvex.test/' }).catch(
    thrown => thrown,
  )
  if (isJudged) expect(failureBody(failure)).toEqual(data)
  else expect(thrownBy(() => failureBody(failure))).toBe(failure)
})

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
  throw new Error('No ApiError was thrown')
}
