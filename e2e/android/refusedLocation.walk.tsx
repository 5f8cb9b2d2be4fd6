import { useLocationStore } from '@quorvex/exchange/location'
import { device, lookAway, see, tap, words } from './phone'
import { control, newPlayer } from './service'
import { comeBackAs, openAppAs, playerWithWallet, takesPress } from './steps'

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
  await tap('Close')
})

test('a deposit that learns only later where the player is asks for no payment it can’t take', async () => {
  device.location = 'denied'
  useLocationStore.getState().reset()
  device.place = { latitude: 40.76, longitude: -111.89 }
  await comeBackAs(await playerWithWallet(10), '/wallet?view=deposit')
  await see('Location needed')
  device.location = 'granted'
  await lookAway()
  await see('Real-money trading isn’t available in Utah.')
  expect(words()).not.toContain('Location needed')
  expect(words()).not.toContain('authorised user')
  expect(await takesPress('Deposit')).toBe(false)
})
