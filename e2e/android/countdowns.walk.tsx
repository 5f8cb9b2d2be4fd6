/*
 * Checks that countdowns follow the clock and not the time the app spends in front. After the
 * return, both tests read the screen at once instead of waiting, so a countdown that catches up
 * late fails.
 */
import { openApp, screenText, see, switchAppAndBack, tap, type } from './phone'
import { openAppAsNewPlayer, placeOffer } from './steps'

test('the countdown for a new sign-in code continues while the app is in the background', async () => {
  await openApp('/phone')
  await type('Phone number', '5565550188')
  await tap('Send code')
  await see('5-digit code')
  await tap(/^Resend/)
  await see(/^Resend in \d+s$/)
  await switchAppAndBack({ minutes: 1 })
  expect(screenText()).toContain('Resend code')
})

test('an offer that has expired while the app was in the background shows as expired at once', async () => {
  const { player_id } = await openAppAsNewPlayer('/markets')
  const expire_time = new Date(Date.now() + 90 * 60_000).toISOString()
  const orderId = await placeOffer(player_id, { expire_time })
  await openApp(`/portfolio/order/${orderId}`)
  // Of the 90 minutes a little has already passed, so the text reads something like 1h 29m. Being
  // away for 90 more passes the expiry.
  await see(/^1h \d+m$/)
  await switchAppAndBack({ minutes: 90 })
  expect(screenText()).toContain('Expired')
})
