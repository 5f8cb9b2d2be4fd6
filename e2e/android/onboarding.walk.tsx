/*
 * Takes one new player through the tour, tips, referral reward and push notifications. The tests
 * build on each other: the sign-in of the first one is what the later ones open the app with, and
 * the reward test relies on the balance and referral code given there. The push tests are a pair
 * as well.
 */
import { device, followLink, goBack, openApp, screenText, see, tap } from './phone'
import { control, newPlayer } from './service'
import { signInAs } from './steps'

test('a new player can take the tour, and then open a notification’s page', async () => {
  // The promo balance of 2.50 and the reward of 10.00 make the 12.50 expected later.
  const player = await newPlayer({ newcomer: true, promo: 2.5, referral_code: 'kickoff' })
  const { player_id } = player
  const notify = (title: string, link?: object) =>
    control('/notifications', { player_id, title, category: 'trading.fills', link }, 'POST')
  await notify('Order filled', { pathname: '/portfolio' })
  await signInAs(player, '/markets')
  await tap('Next')
  await tap('Back')
  await tap('Skip')
  // Not just /^You/: the tour, which is still closing, says “You trade with other players”.
  await tap(/^You(,|$)/)
  await tap(/^Notifications/)
  await see('1 unread')
  await tap('Order filled')
  await see('Nothing open yet')
})

test('a player who has ended the tips can turn them on again', async () => {
  const tip = 'Prices are cents, and cents are odds.'
  await openApp('/markets')
  await see(tip)
  await tap('I know my way around')
  expect(screenText()).not.toMatch(new RegExp(`${tip}|First steps`))
  await followLink('quorvex://account/guide')
  await tap('Show tips again')
  await see('Tips are back on')
  await followLink('quorvex://markets')
  await see(tip)
})

test('a player can claim their referral reward once, and gets exactly the amount shown', async () => {
  await openApp('/markets')
  await tap('You have a referral reward to claim')
  await see('Worth 10.00')
  await tap('Claim my reward')
  await see('YOUR REWARD')
  await tap('Start trading')
  await tap(/Open your wallet$/)
  await see('balance-promo')
  expect(screenText()).toContain('12.50')
  await goBack()
  // Compares whole pieces of text, since `Claim` may also be part of a longer one.
  expect(screenText().split(' | ')).not.toContain('Claim')
})

test('a tapped push notification opens its page', async () => {
  device.tappedNotification = { notification_id: '7', link: { pathname: '/account/guide' } }
  await openApp('/markets')
  await see('How Quorvex works')
})

// Sets no push itself; it counts on the one tapped in the test before.
test('a tapped push notification doesn’t open its page again when the system recreates the app’s screen', async () => {
  await openApp('/markets')
  await see('Popular')
  expect(screenText()).not.toContain('How Quorvex works')
})
