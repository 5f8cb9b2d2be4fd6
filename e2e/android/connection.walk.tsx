/*
 * Cuts off the portfolio's response, expects an error with a retry instead of the empty state,
 * then lets the retry succeed.
 */
import { device, screenText, see, tap } from './phone'
import { openAppAsNewPlayer } from './steps'

test('a response that breaks off halfway shows as an error, not as an empty portfolio', async () => {
  device.truncatedResponses = /portfolio\/me/
  await openAppAsNewPlayer('/portfolio')
  await see('Try again')
  expect(screenText()).not.toContain('Nothing open yet')

  device.truncatedResponses = undefined
  await tap('Try again')
  await see('Nothing open yet')
})
