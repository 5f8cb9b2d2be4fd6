/*
 * Walks through deposits by PayPal and by card, withdrawals and the list of transactions, with a
 * player whose starting balance and limits each test chooses. The app is driven through its
 * screens, while the control service, the provider's page or direct API calls play everyone else:
 * other traders, the bank, the player's other device. The amounts expected on screen follow from
 * the starting balance, the deposit and a card fee of 4.5%.
 */
import { WalletApi } from '@quorvex/api'
import { useLocationStore } from '@quorvex/exchange/location'
import { createSender } from '@quorvex/frame/writes'
import { pause } from '@quorvex/platform/pause'
import { makeDepositOrder, runOrder } from '@quorvex/wallet/money'
import type { TestPlayer } from '../controls'
import type { Game } from '../games'
import {
  device,
  overflowingTexts,
  screenText,
  see,
  switchAppAndBack,
  tap,
  truncatedTexts,
  type,
} from './phone'
import { control, newPlayer } from './service'
import {
  changeWallet,
  fillInCard,
  isEnabled,
  openAppSignedIn,
  payWith,
  playerWithWallet,
  seeRendered,
  submitProviderAnswer,
} from './steps'

/**
 * Taken when the file loads, before a test has changed the device, so that each test can start
 * from the same values.
 */
const phone = { ...device, location: 'granted' as const }

beforeEach(() => {
  // Undoes what the last test set, such as the wide screen or the position in Utah.
  Object.assign(device, phone)
  // With true, the state is replaced, not merged, so nothing from the last test's location check
  // is left.
  useLocationStore.setState(useLocationStore.getInitialState(), true)
})

test('a deposit that the player approves on PayPal’s page is in the wallet when they return', async () => {
  await openAppSignedIn(await playerWithWallet(10), '/wallet')
  await see('Available to trade')
  // Words may be cut short on this page, but a text with a digit in it may not, as a shortened
  // amount would mislead.
  expect(truncatedTexts().filter(text => /\d/.test(text))).toEqual([])
  await tap('Deposit')
  await payWith(/^PayPal/)
  await tap(/authorised user/)
  expect(overflowingTexts()).toEqual([])
  await tap('Deposit $25.00')

  await see('Finish at your bank')
  // The provider gets its answer while the deposit is still open, and only then does the player
  // return to the app.
  await submitProviderAnswer('answer=yes')
  await switchAppAndBack()
  await see('$25.00 is ready to trade.')
  await tap('Done')
  await see('$35.00')
})

test('a deposit shows its fee and the amount that is held, and the balance updates when that amount clears', async () => {
  // Of the $100 deposited, $40 can be used at once and the other $60 is held until it clears.
  const player = await playerWithWallet(0, { instant_limit: 40 })
  await openAppSignedIn(player, '/wallet')
  await tap('Deposit')
  await type('Amount', '100')
  await fillInCard()
  // The card is charged the amount plus 4.5%: 100 + 4.50.
  await see('$104.50')
  await tap('Deposit $100.00 · $60.00 held')
  await see('$40.00 is ready to trade now.')
  await seeRendered('Available to trade | $40.00')
  await changeWallet(player, { clear: true })
  await seeRendered('Available to trade | $100.00')
  // The result still tells what was true when the deposit was made, although the balance behind it
  // has risen to $100.00.
  expect(screenText()).toContain('$40.00 is ready to trade now.')
  await tap('Done')
  expect(screenText()).not.toContain('Clearing')
  await tap('Deposit')
  // A form that is opened anew starts at 25 again, not at the 100 typed before.
  expect((await see('Amount')).view.props.value).toBe('25')
})

test('an open deposit form notices when the daily limit resets', async () => {
  // An instant limit above the deposit keeps any part from being held, so the button names no held
  // amount.
  const player = await playerWithWallet(0, { instant_limit: 5000 })
  await openAppSignedIn(player, '/wallet')
  await tap('Deposit')
  await type('Amount', '2000')
  await fillInCard()
  await tap('Deposit $2000.00')
  await tap('Done')
  await tap('Deposit')
  await type('Amount', '50')
  // The $2000 deposit has used up the day's limit, so nothing is left for these $50.
  await see(/ \$0\.00 left\.$/)
  // The last deposit causes a delayed refetch of the limits. Wait for it, or it could read the reset limits.
  await pause(3_000)
  await changeWallet(player, { reset: 'day' })
  // The form has stayed open since before the reset. A total of 60 + 2.70 shows that it accepts
  // amounts again.
  await type('Amount', '60')
  await see('$62.70')
})

test('on a wide screen, a player without enough cash for an order can add funds from the ticket', async () => {
  device.screen = { width: 1440, height: 900 }
  device.location = 'denied'
  const { contest_id, outcomes } = await control<Game>('/games', {})
  const home = outcomes.find(({ market, side }) => market === 'Winner' && side === 'home')
  const { order_context_hash } = home ?? {}
  const { player_id } = await newPlayer({ cash: 100 })
  // Another player bids 60 cents for home, which lets this one buy the other side at 40 cents.
  await control('/orders', { player_id, order_context_hash, price: 0.6, amount: 20 })
  await openAppSignedIn(await playerWithWallet(10), `/markets/${contest_id}`)
  await tap(/ to win .*at 40 cents/)
  await tap('Amount 0 dollars')
  // The keys enter 22 dollars. With $10 in the wallet, $12.00 is missing.
  for (const key of ['2', '2', 'Done']) await tap(key)
  await tap('Add funds')
  await see("You're $12.00 short for this order.")
  await see('Location needed')
  // Must come before the tap on “Allow”, which makes the app ask for the location again.
  device.location = 'granted'
  await tap('Allow')
  await fillInCard()
  await tap('Deposit $25.00')
  await see('$25.00 is ready to trade.')
  await tap('Done')
  await see('$35.00')
})

test('a player without enough cash for a contest can deposit what is missing, and join', async () => {
  // The buy-in of 40 less the 10 in the wallet leaves 30 to deposit, and the instant limit of 30
  // makes all of it usable at once.
  const player = await playerWithWallet(10, { instant_limit: 30 })
  const contest = { engagement_type: 'bracket', buy_in: 40 }
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', contest)
  await openAppSignedIn(player, `/contests/${encodeURIComponent(engagement_key)}`)
  await tap('Add funds')
  await see("You're $30.00 short for this order.")
  // 25 is less than the 30 that is missing, so the form offers the amount that covers it.
  await type('Amount', '25')
  await tap('$30 · covers it')
  await fillInCard()
  await tap('Deposit $30.00')
  await see('$30.00 is ready to trade.')
  await tap('Done')
  await tap('join-contest')
  await see("You're in.")
})

test('where real money is unlawful, the service refuses deposits, but players can withdraw', async () => {
  // The position is in Utah. The form still opens there, and the refusal comes only once the
  // deposit is sent.
  device.position = { latitude: 40.76, longitude: -111.89 }
  await openAppSignedIn(await playerWithWallet(40), '/wallet')
  await tap('Deposit')
  await fillInCard()
  await tap('Deposit $25.00')
  await see('Real-money trading isn’t available in Utah.')
  await tap('Close')
  await tap('Withdraw')
  await tap('All · $40.00')
  expect(await isEnabled('Withdraw $40.00')).toBe(true)
})

/** Deposits $25 by card, as the player's other device would. */
async function depositElsewhere({ player_id }: TestPlayer) {
  // The request names no player, so the app must already be signed in as the one who is passed in.
  const { accounts = [] } = await WalletApi.getMyAccounts()
  const account = accounts.find(({ account_type }) => account_type === 'card')
  if (!account) throw new Error('No card')
  // 25 plus the fee of 4.5% is 26.125, rounded up to 26.13.
  const order = await makeDepositOrder(25, account, 26.13)
  const billingAddressId = account.default_billing_address_id
  const location = { coordinates: device.position }
  const card = { account, billingAddressId, location, cvv: '123' }
  const end = await runOrder({ ...order, ...card }, createSender(player_id))
  expect(end.kind).toBe('done')
}

test('the open wallet shows deposits from other devices, and cancelled ones', async () => {
  const player = await playerWithWallet(40)
  await openAppSignedIn(player, '/wallet')
  await see('$40.00')
  await depositElsewhere(player)
  await see('$65.00')
  await see(/^Clearing/)
  // The new $25 counts towards trading, but can't be withdrawn while it clears.
  expect(screenText()).toContain('Withdrawable | $40.00')

  await tap('Deposit')
  await payWith(/^PayPal/)
  await tap(/authorised user/)
  await tap('Deposit $25.00')
  await tap('Cancel this deposit')
  await see('Add funds')
  await tap('Close')
  await see(/Cancelled$/)
})

test('each press on “Load more” shows more transactions', async () => {
  const player = await playerWithWallet(0)
  await openAppSignedIn(player, '/wallet')
  await see('Deposit')
  for (let count = 0; count < 32; count += 1) await depositElsewhere(player)
  await tap('See all')
  // Splitting yields one part more than there are matches, and each deposit shows its charge of
  // $26.13 once.
  const shown = () => screenText().split('$26.13').length - 1
  // Pages hold ten rows. After the third press the last two follow, which makes 32, and the button
  // goes.
  for (const count of [10, 20, 30]) {
    await see('Load more')
    expect(shown()).toBe(count)
    await tap('Load more')
  }
  expect(shown()).toBe(32)
  expect(screenText()).not.toContain('Load more')
})
