/*
 * Checks that a player's wall updates while it is open and keeps an unsent comment through a new
 * sign-in. Comments of the other player go straight to the service, so they can reach the open
 * page only from there.
 */
import { see, tap, type } from './phone'
import { control, newPlayer, sendAs } from './service'
import { signInAs } from './steps'

test('an open chat shows new comments of other players, and the player can answer them', async () => {
  const [ann, bob] = [await newPlayer(), await newPlayer()]
  const thread = `/social/v2/social/threads/post/player:${ann.player_id}/comments`
  const say = (body: string) => sendAs(bob, thread, { body })
  // Posted before the app opens, so that the wall is labelled with one message.
  await say('Good game')
  await signInAs(ann, `/player/${ann.player_id}`)
  await tap('Wall, 1 message')
  await see('Good game')
  await say('Next week again?')
  await see('Next week again?')
  await type('Say something', 'I am in')
  await tap('Post')
  await see('I am in')
  await say('Great')
  await see('Great')
})

test('a comment that can’t be posted because the session has ended is still there after signing in again', async () => {
  const ann = await newPlayer()
  const wall = `/player/${ann.player_id}`
  await sendAs(ann, `/social/v2/social/threads/post/player:${ann.player_id}/comments`, {
    body: 'Hi',
  })
  await signInAs(ann, wall)
  await tap('Wall, 1 message')
  await type('Say something', 'Well played')
  await control('/tokens', { player_id: ann.player_id, action: 'revoke' })
  await tap('Post')
  await tap('Sign in to comment')
  await type('Username, email or phone', ann.username)
  await type('Password', ann.password)
  await tap('Sign in')
  await tap('Wall, 1 message')
  // Nothing is typed again, so the comment must come from the kept draft. The label still counted
  // one message, so the first attempt had stored nothing.
  await tap('Post')
  await see('Well played')
})
