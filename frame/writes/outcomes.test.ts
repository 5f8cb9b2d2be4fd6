import { ApiError, RefusedError, TooManyTriesError, UnansweredError } from '@quorvex/api'
import { mayBeDone, telling } from './outcomes'

test.each([
  ['an answer that was lost', new UnansweredError('Network Error'), true],
  ['a failure of the service', new ApiError('Oops', { status: 500 }), true],
  ['a refusal', new RefusedError('Too late', { status: 409 }), false],
  ['a refusal for haste', new TooManyTriesError('Wait', { status: 429 }), false],
  ['a no of our own, before anything is sent', new Error('Not in Utah.'), false],
])('after %s a write may be done: %s', (_case, failure, expected) => {
  expect(mayBeDone(failure)).toBe(expected)
})

test('an empty answer counts as none', () => {
  for (const empty of [undefined, null, {}]) expect(() => telling(empty)).toThrow(UnansweredError)
  for (const answer of [{ id: 1 }, true, 'ok']) expect(telling(answer)).toBe(answer)
})
