/*
 * Deposits and wallet pages are put through slow approvals, requests without a response and
 * truncated responses. The device's settings decide which requests suffer, by a pattern for their
 * paths, and have to be set before the app opens and loads the wallet. What can still be shown
 * must be shown, and an unknown result must not be reported as a failure.
 */
import { UnansweredError, WalletApi } from '@quorvex/api'
import { useLocationStore } from '@quorvex/exchange/location'
import { device, see, switchAppAndBack, tap } from './phone'
import {
  fillInCard,
  openAppSignedIn,
  payWith,
  playerWithWallet,
  submitProviderAnswer,
} from './steps'

const phone = { ...device, location: 'granted' as const }

beforeEach(() => {
  // Puts back the values copied when the file loaded, with the location granted, as card deposits
  // need it.
  Object.assign(device, phone)
  useLocationStore.setState(useLocationStore.getInitialState(), true)
})

test('a deposit that is approved after the app has stopped waiting still arrives in the wallet', async () => {
  await openAppSignedIn(await playerWithWallet(0), '/wallet')
  await tap('Deposit')
  await payWith(/^PayPal/)
  await tap(/authorised user/)
  await tap('Deposit $25.00')
  await see('Finish at your bank')
  // After these five minutes, the app has given up waiting, while the provider has still had no
  // answer.
  await switchAppAndBack({ minutes: 5 })
  await see('Not confirmed yet')
  await tap('Done')
  // The approval arrives once the result is closed. The balance goes from $0 to $25.00 all the
  // same.
  await submitProviderAnswer('answer=yes')
  await see('$25.00')
})

test('a deposit without a response is not reported as failed', async () => {
  await openAppSignedIn(await playerWithWallet(0), '/wallet')
  await tap('Deposit')
  await fillInCard()
  const line = jest.spyOn(WalletApi, 'createOrder')
  // Nothing reaches the service: each attempt to create the order ends as if the network had
  // swallowed the response.
  line.mockRejectedValue(new UnansweredError('Network error'))
  await tap('Deposit $25.00')
  await switchAppAndBack({ minutes: 1 })
  await see('No answer yet')
  await tap('Done')
  // Gives createOrder its real behaviour back for the tests that follow.
  line.mockRestore()
})

test('the wallet shows the balance and the deposit button while its other requests get no response', async () => {
  device.unansweredRequests = /\/(orders|limits|items|addresses)\//
  await openAppSignedIn(await playerWithWallet(12), '/wallet')
  await see('$12.00')
  await see('Deposit')
})

test('the deposit form opens before the transactions and the player’s own limits are loaded', async () => {
  // The account's balance isn't among these paths, and neither is anything else that the form must
  // wait for.
  device.unansweredRequests = /\/(orders\/me|limits\/account|snoozes)/
  await openAppSignedIn(await playerWithWallet(12), '/wallet?view=deposit')
  await see('Amount')
})

test('the wallet shows an error while payments are down, and a retry opens it once they are back', async () => {
  device.truncatedResponses = /\/payments\//
  await openAppSignedIn(await playerWithWallet(12), '/wallet')
  await see('Your wallet could not be opened')
  device.truncatedResponses = undefined
  await tap('Try again')
  await see('$12.00')
})
