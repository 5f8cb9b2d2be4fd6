import { device, goBack, see, tap, type } from './phone'
import { newPlayer } from './service'
import { signIn } from './steps'

test('a player finds a friend among the contacts and writes on their wall', async () => {
  const friend = await newPlayer()
  device.addressBook = [{ phones: [{ number: friend.phone }] }]
  await signIn('/markets')
  await tap('You')
  await tap('Activity')
  await tap('Find friends from your contacts')
  await tap('Continue')
  await see('1 of your contacts is here')
  await tap(`@${friend.username}`)
  await see('Wall, start the conversation')
  await see(`@${friend.username}`)
  await tap('Wall, start the conversation')
  await type(`Say something to @${friend.username}`, 'Found you')
  await tap('Post')
  await see('Delete comment')
  await goBack()
  await see('Wall, 1 message')
})
