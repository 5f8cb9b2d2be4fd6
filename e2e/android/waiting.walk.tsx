/*
 * Both tests let time pass while the app is in the background. They then read the text with
 * words() instead of waiting for it with see(), so the screen must be right as soon as the app is
 * back.
 */
import { lookAway, openApp, see, tap, type, words } from './phone'
import { offerFrom, signIn } from './steps'

test('the countdown for a new sign-in code continues while the app is in the background', async () => {
  await openApp('/phone')
  await type('Phone number', '5565550188')
  await tap('Send code')
  await see('5-digit code')
  await tap(/^Resend/)
  await see(/^Resend in \d+s$/)
  await lookAway({ minutes: 1 })
  expect(words()).toContain('Resend code')
})

test('an offer that has expired while the app was in the background shows as expired at once', async () => {
  const { player_id } = await signIn('/markets')
  // The offer has 90 minutes left, shown as 1h and some minutes, and the 90 minutes away use them
  // up.
  const expire_time = new Date(Date.now() + 90 * 60_000).toISOString()
  const orderId = await offerFrom(player_id, { expire_time })
  await openApp(`/portfolio/order/${orderId}`)
  await see(/^1h \d+m$/)
  await lookAway({ minutes: 90 })
  expect(words()).toContain('Expired')
})
