import { device, see, tap, words } from './phone'
import { signIn } from './steps'

test('a response that breaks off halfway shows as an error, not as an empty portfolio', async () => {
  device.breaksOff = /portfolio\/me/
  await signIn('/portfolio')
  await see('Try again')
  expect(words()).not.toContain('Nothing open yet')

  device.breaksOff = undefined
  await tap('Try again')
  await see('Nothing open yet')
})
