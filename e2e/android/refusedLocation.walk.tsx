/*
 * Walks a deposit through a refused location permission, from the first request to the return to
 * the order.
 */
import { device, see, seeGone, tap } from './phone'
import { openAppSignedIn, playerWithWallet } from './steps'

test('a deposit says that it needs the location, and continues once the player allows it', async () => {
  device.location = 'denied'
  await openAppSignedIn(await playerWithWallet(10), '/wallet?view=deposit')
  await see('Location needed')
  await tap('Allow')
  await see('Location access is off')
  // Stands for the player changing the permission in the system's settings.
  device.location = 'granted'
  await tap('I’ve turned it on — check again')
  await tap('Back to your order')
  await seeGone('Location needed')
})
