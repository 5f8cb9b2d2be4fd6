/*
 * Covers what the wallet shows when answers are late, missing or broken. Each test sets up one
 * such failure, either on the device by a pattern for request paths or by a mock of createOrder,
 * and then checks that the player is told no more than the app can know.
 */
import { UnansweredError, WalletApi } from '@quorvex/api'
import { useLocationStore } from '@quorvex/exchange/location'
import { device, lookAway, see, tap } from './phone'
import { answerBehind, comeBackAs, fillInCard, payWith, playerWithWallet } from './steps'

const phone = { ...device, location: 'granted' as const }

beforeEach(() => {
  Object.assign(device, phone)
  // Replaces the whole state, so that a location found in one test isn't reused in the next.
  useLocationStore.setState(useLocationStore.getInitialState(), true)
})

test('a deposit that is approved after the app has stopped waiting still arrives in the wallet', async () => {
  await comeBackAs(await playerWithWallet(0), '/wallet')
  await tap('Deposit')
  await payWith(/^PayPal/)
  await tap(/authorised user/)
  await tap('Deposit $25.00')
  await see('Finish at your bank')
  // Five minutes are more than the app waits for the approval, so it stops without calling the
  // deposit failed.
  await lookAway({ minutes: 5 })
  await see('Not confirmed yet')
  await tap('Done')
  // Comes after “Done”, so the money has to arrive with no deposit screen open to wait for it.
  await answerBehind('answer=yes')
  await see('$25.00')
})

test('a deposit without a response is not reported as failed', async () => {
  await comeBackAs(await playerWithWallet(0), '/wallet')
  await tap('Deposit')
  await fillInCard()
  const line = jest.spyOn(WalletApi, 'createOrder')
  // The error says that no answer came, not that the order was refused, so the order may exist.
  line.mockRejectedValue(new UnansweredError('Network error'))
  await tap('Deposit $25.00')
  await lookAway({ minutes: 1 })
  await see('No answer yet')
  await tap('Done')
  line.mockRestore()
})

test('the wallet shows the balance and the deposit button while its other requests get no response', async () => {
  // Set before the app opens, so that even the first of these requests stay unanswered.
  device.silence = /\/(orders|limits|items|addresses)\//
  await comeBackAs(await playerWithWallet(12), '/wallet')
  await see('$12.00')
  await see('Deposit')
})

test('the deposit form opens before the transactions and the player’s own limits are loaded', async () => {
  device.silence = /\/(orders\/me|limits\/account|snoozes)/
  await comeBackAs(await playerWithWallet(12), '/wallet?view=deposit')
  await see('Amount')
})

test('the wallet shows an error while payments are down, and a retry opens it once they are back', async () => {
  device.breaksOff = /\/payments\//
  await comeBackAs(await playerWithWallet(12), '/wallet')
  await see('Your wallet could not be opened')
  // Payments must work again before the retry, or the same error would return.
  device.breaksOff = undefined
  await tap('Try again')
  await see('$12.00')
})
