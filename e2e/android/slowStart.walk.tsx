/*
 * Checks what a signed-in player sees while the app can't renew their expired session. Each test
 * holds back the token request through `device.unansweredRequests`, looks at the screen, and then
 * clears the pattern so that the app can recover.
 */
import type { TestPlayer } from '../controls'
import { device, openApp, screenText, see } from './phone'
import { control, newPlayer, sendAs } from './service'
import { storeSession } from './steps'

/** Opens the app for a player whose access token has expired. The request for a new token gets no response. */
async function openWithoutTokenRefresh(player: TestPlayer, url: string) {
  // The token expires on the service, and the stored expiry time lies a minute back, so the app
  // and the service agree that it is no longer valid.
  await control('/tokens', { player_id: player.player_id, action: 'expire' })
  storeSession({ ...player, expire_datetime: new Date(Date.now() - 60_000).toISOString() })
  device.unansweredRequests = /token\/refresh/
  await openApp(url)
}

test('a signed-in player can open the app without a connection, and it loads their data once the connection is back', async () => {
  const player = await newPlayer({ cash: 100 })
  await openWithoutTokenRefresh(player, '/portfolio')
  await see('You')
  expect(device.log).toContain('hid the splash screen')
  expect(screenText()).not.toContain('Sign in')

  // The held request checks the pattern every 50 ms, so it goes out soon after this without a new
  // attempt by the app.
  device.unansweredRequests = undefined
  await see('Cash, $100.00 available. Open your wallet')
  // A different stored token proves that the refresh took place.
  expect(device.secureStore.get('access_token')).not.toBe(player.access_token)
})

test.each([
  ['/contests/create', 'Sign in to create a contest', 'Create a contest'],
  ['/groups/', 'You are not in this group', 'Night owls'],
  ['/notifications', 'Nothing yet', 'Nothing yet'],
  ['/account/privacy', 'Followers', 'Followers'],
])('until the session is restored, %s shows no signed-out state', async (page, early, late) => {
  const player = await newPlayer()
  const { group } = await sendAs(player, '/social/v2/social/groups', { name: 'Night owls' })
  // Only the group's page needs an id, which isn't known until the group has been created.
  await openWithoutTokenRefresh(player, page === '/groups/' ? page + group.group_id : page)
  // Checked while the refresh is still held back, since afterwards the signed-out text would be
  // gone anyway.
  expect(screenText()).not.toContain(early)
  device.unansweredRequests = undefined
  await see(late)
})
