import { lookAway, openApp, see, tap, type, words } from './phone'

test('a minute in another app counts for whoever waits for a new code', async () => {
  await openApp('/phone')
  await type('Phone number', '5565550188')
  await tap('Send code')
  await see('5-digit code')
  await tap(/^Resend/)
  await see(/^Resend in \d+s$/)
  await lookAway({ minutes: 1 })
  expect(words()).toContain('Resend code')
})
