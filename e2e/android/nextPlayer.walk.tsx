import type { TestPlayer } from '../controls'
import { followLink, goBack, lookAway, openApp, see, tap, type } from './phone'
import { find } from './phone/eyes'
import { control, newPlayer } from './service'

const FIELD = 'What are you seeing?'

test('what a player began waits for them when their session has ended, and for nobody else', async () => {
  const [ann, bob, rival] = [await newPlayer(), await newPlayer(), await newPlayer()]
  await openApp(`/sign-in?next=${encodeURIComponent(`/h2h/${rival.player_id}`)}`)
  await signInAs(ann)
  await tap(/^Challenge /)
  await see(/^Pick a market to challenge/)
  await followLink('quorvex://activity')
  await type(FIELD, 'Owls by ten')

  await endSession(ann)
  await signInAs(ann)
  expect((await see(FIELD)).view.props.value).toBe('Owls by ten')

  await endSession(ann)
  await signInAs(bob)
  expect((await see(FIELD)).view.props.value).toBe('')
  await goBack()
  await see(/^View market$/)
  expect(find(/^Pick a market to challenge/)).toBeUndefined()
})

async function signInAs({ username, password }: TestPlayer) {
  await type('Username, email or phone', username)
  await type('Password', password)
  await tap('Sign in')
}

/** What is read anew on their return finds it ended. */
async function endSession({ player_id }: TestPlayer) {
  await control('/tokens', { player_id, action: 'revoke' })
  await lookAway({ minutes: 5 })
  await see('Sign in to see activity')
  await tap('Sign in')
}
