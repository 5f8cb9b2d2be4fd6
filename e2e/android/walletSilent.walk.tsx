import { UnansweredError, WalletApi } from '@quorvex/api'
import { useLocationStore } from '@quorvex/exchange/location'
import { screen } from '@testing-library/react-native'
import { device, lookAway, see, tap, type, words } from './phone'
import { control } from './service'
import { answerBehind, comeBackAs, fillInCard, payWith, playerWithWallet } from './steps'

const phone = { ...device, location: 'granted' as const }

beforeEach(() => {
  Object.assign(device, phone)
  useLocationStore.setState(useLocationStore.getInitialState(), true)
})

test('a deposit approved only after the app has stopped waiting for it says so', async () => {
  await comeBackAs(await playerWithWallet(0), '/wallet')
  await tap('Deposit')
  await payWith(/^PayPal/)
  await tap(/authorised user/)
  await tap('Deposit $25.00')
  await see('Finish at your bank')
  await lookAway({ minutes: 5 })
  await see('Not confirmed yet')
  await answerBehind('answer=yes')
  await see('$25.00 is ready to trade.')
  await tap('Done')
})

test('a payment left at the provider’s page can be cancelled by whoever opens the app anew', async () => {
  const player = await playerWithWallet(0)
  await comeBackAs(player, '/wallet')
  await tap('Deposit')
  await payWith(/^PayPal/)
  await tap(/authorised user/)
  await tap('Deposit $25.00')
  await see('Finish at your bank')
  screen.unmount()
  await comeBackAs(player, '/wallet?view=deposit')
  await see('Continue')
  await tap('Cancel')
  await see('That transfer was cancelled.')
  expect(words()).not.toContain('Continue')
})

test('a deposit without an answer can be left, is still there, and tells when it went through after all', async () => {
  await comeBackAs(await playerWithWallet(0), '/wallet')
  await tap('Deposit')
  await fillInCard()
  const line = jest.spyOn(WalletApi, 'createOrder')
  line.mockRejectedValue(new UnansweredError('Network error'))
  await tap('Deposit $25.00')
  await see('No answer yet')
  await tap('Close')
  await tap('Deposit')
  await see('No answer yet')
  await lookAway({ minutes: 1 })
  await see('Not confirmed')

  const [order] = line.mock.calls
  line.mockRestore()
  if (order) await WalletApi.createOrder(...order)
  await see('$25.00 is ready to trade.')
})

test('a session that ends during a deposit says how it ended, and signing in leads back to it', async () => {
  const player = await playerWithWallet(10)
  await comeBackAs(player, '/wallet')
  await tap('Deposit')
  await type('Amount', '45')
  await payWith(/^PayPal/)
  await tap(/authorised user/)
  await control('/tokens', { player_id: player.player_id, action: 'revoke' })
  await tap('Deposit $45.00')
  await see(/Nothing was charged/)
  await tap('Sign in')
  await tap('Sign in with a password')
  await type('Username, email or phone', player.username)
  await type('Password', player.password)
  await tap('Sign in')
  expect((await see('Amount')).view.props.value).toBe('45')
})

test('calls that hang hold up neither the balance nor the way to a deposit', async () => {
  device.silence = /\/(orders|limits|items|addresses)\//
  await comeBackAs(await playerWithWallet(12), '/wallet')
  await see('$12.00')
  await see('Deposit')
})

test('a deposit waits neither for the activity nor for the limits that players set themselves', async () => {
  device.silence = /\/(orders\/me|limits\/account|snoozes)/
  await comeBackAs(await playerWithWallet(12), '/wallet?view=deposit')
  await see('Amount')
})

test('while payments are down the wallet says so, and opens once they are back', async () => {
  device.breaksOff = /\/payments\//
  await comeBackAs(await playerWithWallet(12), '/wallet')
  await see('Your wallet could not be opened')
  device.breaksOff = undefined
  await tap('Try again')
  await see('$12.00')
})
