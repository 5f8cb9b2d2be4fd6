/*
 * Covers notifications, read from the list or tapped as a push. The last two tests belong together
 * and run in this order: the first sets the tapped push, and the second opens the app again
 * without setting one.
 */
import { device, openApp, see, tap, words } from './phone'
import { control, newPlayer } from './service'
import { openAppAs } from './steps'

test('a new player takes the tour, then reads and follows the news', async () => {
  const player = await newPlayer({ newcomer: true })
  const { player_id } = player
  const tell = (title: string, link?: object) =>
    control('/notifications', { player_id, title, category: 'trading.fills', link }, 'POST')
  await tell('Order filled', { pathname: '/portfolio' })
  await openAppAs(player, '/markets')
  await tap('Next')
  await tap('Back')
  await tap('Skip')
  // The tour, which takes a moment to go, says “You trade with other players”.
  await tap(/^You(,|$)/)
  await tap(/^Notifications/)
  await see('1 unread')
  await tap('Order filled')
  await see('Nothing open yet')
})

test('a tapped push opens its page', async () => {
  device.tapped = { notification_id: '7', link: { pathname: '/account/guide' } }
  await openApp('/markets')
  await see('How Quorvex works')
})

// On its own this test would prove little, as no push would have been tapped before.
test('it opens no second time when the system has the screen built anew', async () => {
  await openApp('/markets')
  await see('Popular')
  expect(words()).not.toContain('How Quorvex works')
})
