import { device, openApp, see, words } from './phone'
import { control, newPlayer } from './service'
import { keepSession } from './steps'

test('whoever opens the app on a dead line is in it, and goes on once the line is back', async () => {
  const player = await newPlayer({ cash: 100 })
  await control('/tokens', { player_id: player.player_id, action: 'expire' })
  keepSession({ ...player, expire_datetime: new Date(Date.now() - 60_000).toISOString() })
  device.silence = /token\/refresh/
  await openApp('/portfolio')
  await see('You')
  expect(device.log).toContain('hid the splash screen')
  expect(words()).not.toContain('Sign in')

  device.silence = undefined
  await see('Cash, $100.00 available. Open your wallet')
  expect(device.secrets.get('access_token')).not.toBe(player.access_token)
})
