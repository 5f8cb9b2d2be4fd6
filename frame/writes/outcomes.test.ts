/*
 * Pins down that the class of a failure decides whether a write may be done: even a refusal with
 * status 500 is a no.
 */
import { ApiError, RefusedError, UnansweredError } from '@quorvex/api'
import { mayBeDone } from './outcomes'

test.each([
  ['an answer that was lost', new UnansweredError('Network Error'), true],
  ['a refusal, whatever its status', new RefusedError('Oops', { status: 500 }), false],
  ['the end of the session', new ApiError('Unable to authenticate request'), false],
  ['a no of our own, before anything is sent', new Error('Not in Utah.'), false],
])('after %s a write may be done: %s', (_case, failure, expected) => {
  expect(mayBeDone(failure)).toBe(expected)
})
