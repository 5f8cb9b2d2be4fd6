/*
 * Signs up a newcomer with a phone code, then checks where back leads from a page opened by a push
 * notification and from a step of the form.
 */
import { goBack, openApp, see, tap, tapPush, type } from './phone'
import { latestCode } from './service'

const PHONE = '5565550199'

test('back leads a newcomer to the step before, and from a page above to the same step', async () => {
  await openApp()
  await tap('Sign in')
  await tap('Use a phone code instead')
  await type('Phone number', PHONE)
  await tap('Send code')
  await see('5-digit code')
  const code = await latestCode(PHONE)
  // Picks a code that is sure to differ from the real one, even if that is 11111.
  const wrongCode = code === '11111' ? '22222' : '11111'
  await type('5-digit code', wrongCode)
  await see(/That code didn’t work\./)
  expect((await see('5-digit code')).view.props.value).toBe(wrongCode)
  await type('5-digit code', code)
  await type('First name', 'Ana')
  await type('Last name', 'Reyes')
  await tap('Continue')
  await see('Date of birth')
  await tapPush('/account/guide')
  await see('How Quorvex works')
  await goBack()
  await see('Date of birth')
  await goBack()
  await see('First name')
})
