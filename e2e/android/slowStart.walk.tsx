import type { TestPlayer } from '../controls'
import { device, openApp, see, words } from './phone'
import { control, newPlayer, sendAs } from './service'
import { keepSession } from './steps'

/** Opens the app for a player whose access token has expired. The request for a new token gets no response. */
async function openOnDeadLine(player: TestPlayer, address: string) {
  await control('/tokens', { player_id: player.player_id, action: 'expire' })
  keepSession({ ...player, expire_datetime: new Date(Date.now() - 60_000).toISOString() })
  device.silence = /token\/refresh/
  await openApp(address)
}

test('a signed-in player can open the app without a connection, and it loads their data once the connection is back', async () => {
  const player = await newPlayer({ cash: 100 })
  await openOnDeadLine(player, '/portfolio')
  await see('You')
  expect(device.log).toContain('hid the splash screen')
  expect(words()).not.toContain('Sign in')

  device.silence = undefined
  await see('Cash, $100.00 available. Open your wallet')
  expect(device.secrets.get('access_token')).not.toBe(player.access_token)
})

test.each([
  ['/contests/create', 'Sign in to create a contest', 'Create a contest'],
  ['/groups/', 'You are not in this group', 'Night owls'],
  ['/notifications', 'Nothing yet', 'Nothing yet'],
  ['/account/privacy', 'Followers', 'Followers'],
])('until the session is restored, %s shows no signed-out state', async (page, early, late) => {
  const player = await newPlayer()
  const { group } = await sendAs(player, '/social/v2/social/groups', { name: 'Night owls' })
  await openOnDeadLine(player, page === '/groups/' ? page + group.group_id : page)
  expect(words()).not.toContain(early)
  device.silence = undefined
  await see(late)
})
