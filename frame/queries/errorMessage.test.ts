import { ApiError, UnansweredError } from '@quorvex/api'
import { errorMessage } from './errorMessage'

const answered = (data: unknown, status = 409) =>
  new ApiError(`Request failed with status code ${status}`, { status, response: { status, data } })

test.each<[string, unknown, string]>([
  ['the service’s message', answered({ message: 'Too long', error: 'length' }), 'Too long'],
  ['the service’s error', answered({ error: 'Too long' }), 'Too long'],
  ['an empty message', answered({ message: '' }), ''],
  ['a failure without a body', answered(undefined), 'Something went wrong.'],
  [
    'too many tries without a body',
    answered(undefined, 429),
    'Too many tries. Wait a little, then try again.',
  ],
  [
    'what one service says of another',
    answered({ message: 'Request failed with status code 500' }),
    'Something went wrong.',
  ],
  ['the words of the call', new ApiError('Unable to save'), 'Unable to save'],
  [
    'a lost answer',
    new UnansweredError('Request failed with status code 504', {
      response: { status: 504, data: '<html>' },
    }),
    'We couldn’t reach Quorvex. Check your connection and try again.',
  ],
  ['no error', undefined, 'Something went wrong.'],
])('errorMessage gives words for %s', (_case, error, words) => {
  expect(errorMessage(error)).toBe(words)
})
