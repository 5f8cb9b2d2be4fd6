/*
 * Starts an order with the phone's location off, follows the app to the system's settings, then
 * switches location on and checks that the player gets back to the order.
 */
import { device, see, tap } from './phone'
import { openAppAsNewPlayer } from './steps'

test('a player whose phone has location switched off is sent to the system’s settings', async () => {
  device.isLocationOn = false
  await openAppAsNewPlayer('/markets')
  await tap(/ to win .* at \d+ cents/)
  await tap('Use my location')
  await tap('Continue')
  await see('Turn on your phone’s location')
  await tap('Open settings')
  expect(device.log).toContain('opened android.settings.LOCATION_SOURCE_SETTINGS')

  device.isLocationOn = true
  await tap('I’ve turned it on — check again')
  await see('Back to your order')
})
