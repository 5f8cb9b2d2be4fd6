/*
 * Checks which text a player sees for each kind of failure: the service's own words if they are
 * usable, otherwise a general text.
 */
import { ApiError, UnansweredError } from '@quorvex/api'
import { errorMessage } from './errorMessage'

/**
 * The error's own message is the default one of an HTTP client, so a case fails if that text gets
 * through to the player.
 */
const refusal = (data: unknown, status = 409) =>
  new ApiError(`Request failed with status code ${status}`, { status, response: { status, data } })

// An empty message counts as an answer and isn't replaced by the fallback. The 504 case carries a
// response, yet the error's class decides before the response is read.
test.each<[string, unknown, string]>([
  ['returns the service’s message', refusal({ message: 'Too long', error: 'length' }), 'Too long'],
  [
    'returns the service’s error text if there is no message',
    refusal({ error: 'Too long' }),
    'Too long',
  ],
  ['returns an empty message unchanged', refusal({ message: '' }), ''],
  [
    'returns the general text for a response without a body',
    refusal(undefined),
    'Something went wrong.',
  ],
  [
    'asks the player to wait after too many requests',
    refusal(undefined, 429),
    'Too many tries. Wait a little, then try again.',
  ],
  [
    'ignores the default message of an HTTP client',
    refusal({ message: 'Request failed with status code 500' }),
    'Something went wrong.',
  ],
  [
    'returns the message of an error without a response',
    new ApiError('Unable to save'),
    'Unable to save',
  ],
  [
    'says that the service couldn’t be reached if there was no usable response',
    new UnansweredError('Request failed with status code 504', {
      response: { status: 504, data: '<html>' },
    }),
    'We couldn’t reach Quorvex. Check your connection and try again.',
  ],
  ['returns the general text for undefined', undefined, 'Something went wrong.'],
])('errorMessage %s', (_case, error, words) => {
  expect(errorMessage(error)).toBe(words)
})
