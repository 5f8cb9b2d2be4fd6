import { see, tap, type } from './phone'
import { newPlayer, sendAs } from './service'
import { openAppAs } from './steps'

test('a player reads and writes in an open chat while others do', async () => {
  const [ann, bob] = [await newPlayer(), await newPlayer()]
  const thread = `/social/v2/social/threads/post/player:${ann.player_id}/comments`
  const say = (body: string) => sendAs(bob, thread, { body })
  await say('Good game')
  await openAppAs(ann, `/player/${ann.player_id}`)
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
