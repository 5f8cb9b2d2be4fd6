/*
 * Signs in two players one after the other on the same phone, and follows what it keeps of the
 * first one's intended challenge: the hint outlives a revoked session, and goes when somebody else
 * signs in.
 */
import type { TestPlayer } from '../controls'
import { openApp, see, switchAppAndBack, tap, type } from './phone'
import { find } from './phone/queries'
import { control, newPlayer } from './service'

const CHALLENGE_HINT = /^Pick a market to challenge/

test('the opponent whom a player wants to challenge is remembered after their session ends, but not for the next player', async () => {
  const [ann, bob, rival] = [await newPlayer(), await newPlayer(), await newPlayer()]
  await openApp(`/sign-in?next=${encodeURIComponent(`/h2h/${rival.player_id}`)}`)
  await signInAs(ann)
  await tap(/^Challenge /)
  await see(CHALLENGE_HINT)

  // When the player returns, the app refetches its data and finds that the session has been revoked.
  await control('/tokens', { player_id: ann.player_id, action: 'revoke' })
  await switchAppAndBack({ minutes: 5 })
  await see('Sign in')
  await see(CHALLENGE_HINT)
  await tap('Sign in')
  await signInAs(bob)
  // `find` looks just once, so the sign-in must be complete first.
  await see('Signed in.')
  expect(find(CHALLENGE_HINT)).toBeUndefined()
})

/**
 * Needs the sign-in form to be open already.
 */
async function signInAs({ username, password }: TestPlayer) {
  await type('Username, email or phone', username)
  await type('Password', password)
  await tap('Sign in')
}
