import { device, lookAway, see, tap, words } from './phone'
import { control, newPlayer } from './service'
import { openAppAs } from './steps'

test('a deposit says that location is refused, and goes on once it is allowed', async () => {
  device.location = 'denied'
  const player = await newPlayer({ cash: 10 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['bank'] })
  await openAppAs(player, '/wallet')
  await tap('Deposit')
  await see('Location needed')
  await tap('Open settings')
  expect(device.log).toContain('opened the app’s settings')

  device.location = 'granted'
  await lookAway()
  expect(words()).not.toContain('Location needed')
})
