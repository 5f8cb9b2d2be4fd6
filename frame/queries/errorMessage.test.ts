import { ApiError, SignedOutError } from '@quorvex/api'
import { errorMessage, whyUnread } from './errorMessage'

const OURS = 'Something went wrong.'

function failure(message: string, rest: object = {}) {
  return Object.assign(new Error(message), rest)
}

test.each<[string, unknown, string]>([
  ['our own words', failure('Those passwords don’t match.'), 'Those passwords don’t match.'],
  [
    'the service’s words before ours',
    failure('Unable to save', { response: { data: { message: 'Too long' } } }),
    'Too long',
  ],
  [
    'a lost answer',
    failure('Network Error', { name: 'UnansweredError' }),
    'We couldn’t reach Quorvex. Check your connection and try again.',
  ],
  [
    'a slip of the code',
    new TypeError("Cannot read properties of undefined (reading 'result')"),
    OURS,
  ],
  [
    'a browser that blocks storage',
    new DOMException('Access is denied for this document.', 'SecurityError'),
    OURS,
  ],
  [
    'a session that ran out',
    failure('Authenication session has expired.', { name: 'ApiError', status: 403 }),
    'Your session has expired. Sign out and in again, then try once more.',
  ],
  [
    'a session that couldn’t be renewed',
    new SignedOutError('Unable to authenticate request'),
    'We couldn’t confirm that you’re signed in. Try again.',
  ],
  ['a status alone', failure('Request failed with status code 500', { name: 'ApiError' }), OURS],
  ['a read without a result', failure('["orders","me"] data is undefined'), OURS],
  ['headers', failure('Missing headers: distinctid', { name: 'ApiError' }), OURS],
  ['no error', undefined, OURS],
])('errorMessage gives words for %s', (_case, error, words) => {
  expect(errorMessage(error)).toBe(words)
})

test.each([
  [404, 'That game is gone.', 'That game is gone.'],
  [500, 'TypeError: pool is undefined', 'Something went wrong on our end.'],
])('whyUnread after status %d, whose body says “%s”', (status, message, words) => {
  const response = { status, headers: {}, data: { message } }
  expect(whyUnread(new ApiError('Request failed', { status, response }))).toBe(words)
})
