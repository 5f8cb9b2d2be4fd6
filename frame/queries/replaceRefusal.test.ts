/*
 * Sends a username change through the real API function with a mocked `fetch`, and compares the
 * text that a player would read for each response status.
 */
import { APIOverrides, updatePlayerUsername } from '@quorvex/api'
import { errorMessage } from './errorMessage'
import { replaceRefusal } from './replaceRefusal'

const TAKEN = 'That username is already taken.'

test.each([
  [409, 'Somebody has it.', TAKEN],
  [403, 'Your account is on hold.', 'Your account is on hold.'],
  [429, 'Too many tries. Wait a minute.', 'Too many tries. Wait a minute.'],
  [500, 'We broke.', 'We broke.'],
  [503, 'Back soon.', 'We couldn’t reach Quorvex. Check your connection and try again.'],
])(
  'a username that is refused with status %i and “%s” shows “%s”',
  async (status, message, told) => {
    APIOverrides.setEnvironment('PRODUCTION_PROXY')
    jest
      .spyOn(globalThis, 'fetch')
      .mockResolvedValueOnce(new Response(JSON.stringify({ message }), { status }))
    // The handler throws in every case, so the promise still rejects and `errorMessage` below gets
    // either the replaced error or the original one.
    const change = updatePlayerUsername({ username: 'rosa' }).catch(replaceRefusal(TAKEN))
    expect(await change.catch(errorMessage)).toBe(told)
  },
)
