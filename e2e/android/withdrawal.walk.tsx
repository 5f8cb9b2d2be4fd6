/*
 * Withdrawals are tested on two generations of screens: the current wallet, and the first one,
 * which opens through the gallery's routes. A withdrawal needs a linked bank, the right PIN and an
 * amount within both the balance and the limits, and the tests take these conditions away one at a
 * time. The players' PIN is 2468 throughout.
 */
import type { TestPlayer } from '../controls'
import { device, overflowingTexts, see, switchAppAndBack, tap, type } from './phone'
import { control } from './service'
import {
  isEnabled,
  openAppSignedIn,
  playerWithWallet,
  seeRendered,
  submitProviderAnswer,
} from './steps'

beforeEach(() => {
  device.location = 'granted'
})

test('a withdrawal is sent to the bank only with the right PIN', async () => {
  await openAppSignedIn(await playerWithWallet(80), '/wallet')
  await tap('Withdraw')
  await tap('$50')
  expect(overflowingTexts()).toEqual([])
  await tap('Withdraw $50.00')
  await type('PIN', '1357')
  await tap('Confirm')
  await see('That is not your PIN.')
  expect(overflowingTexts()).toEqual([])
  // The wrong PIN has cost nothing but the attempt: the form is still open with its amount, and 80
  // − 50 leaves $30.00.
  await type('PIN', '2468')
  await tap('Confirm')
  await see('On its way')
  await tap('Done')
  await see('$30.00')
})

test('a player without a bank account can link one, and then withdraw', async () => {
  // With a card as the only method, there is nowhere to withdraw to until a bank is linked.
  await openAppSignedIn(await playerWithWallet(60, { methods: ['card'] }), '/wallet?view=withdraw')
  await see(/^Your VISA .* and PayPal can only be used to add/)
  await tap('Connect bank')
  await tap('Continue to your bank')
  await see('Waiting for your bank')
  await submitProviderAnswer('answer=yes&report=same')
  // The bank has been answered outside the app, which shows the connection once the player is
  // back.
  await switchAppAndBack()
  await see('Bank connected')
  await tap('Withdraw')
  await see('All · $60.00')
})

test('the last withdrawal that the weekly limit allows is confirmed before the next one is refused', async () => {
  await openAppSignedIn(await playerWithWallet(90), '/wallet?view=withdraw')
  // Keys that are whole numbers come in ascending order and as strings, ready to type. The balance
  // falls from 90 to 80, 60 and 30, and the $60 withdrawn reach the weekly limit.
  for (const [amount, left] of Object.entries({ 10: 80, 20: 60, 30: 30 })) {
    await type('Amount', amount)
    await tap(`Withdraw $${amount}.00`)
    await type('PIN', '2468')
    await tap('Confirm')
    await seeRendered(`Available to trade | $${left}.00`)
    // The last withdrawal must show this too, although the limit is used up by then. The refusal
    // may only appear when the form is opened again.
    await see('On its way')
    await tap('Done')
    await tap('Withdraw')
  }
  await see('Weekly withdrawal limit reached')
})

test('a player can’t withdraw while the limits can’t be loaded, but can retry', async () => {
  // Only the withdrawal limits break, so the rest of the wallet loads as usual.
  device.truncatedResponses = /limits\/withdraw/
  await openAppSignedIn(await playerWithWallet(80), '/wallet?view=withdraw')
  await see("Couldn't load what you can withdraw.")
  device.truncatedResponses = undefined
  await tap('Try again')
  await see('All · $80.00')
})

describe('the first generation of wallet screens, which only the gallery shows', () => {
  // The third argument opens the app on the gallery's routes, where the screen's name in the query
  // picks what is shown.
  const show = (player: TestPlayer, screen: string) =>
    openAppSignedIn(player, `/wallet?screen=${screen}`, 'gallery/routes')

  test('a bank account that was typed in can be added only once the player has confirmed its holder', async () => {
    await show(await playerWithWallet(200), 'AddACHForm')
    await type('Bank Name', 'Harbor Bank')
    // Fails the checksum of routing numbers: 7 × (2 + 3) + 1 + 1 = 37 is no multiple of ten. For
    // the number typed next, 7 × (2 + 2) + 1 + 1 = 30 is.
    await type('Routing Number', '021-000-031')
    await see('Routing number is not valid')
    await type('Routing Number', '021-000-021')
    await type('Account Number', '123456789')
    await tap(/^I understand/)
    // The first consent alone isn't enough; the button waits for the holder's name to be confirmed
    // as well.
    expect(await isEnabled('Add Bank Account')).toBe(false)
    await tap(/^Sam Rivers/)
    await tap('Add Bank Account')
    await see('To be stored')
  })

  test('a returning player can unlock the wallet, deposit and withdraw', async () => {
    await show(await playerWithWallet(200), 'Wallet')
    await type('PIN', '2468')
    await tap('Unlock')
    await tap('Add funds')
    await tap(/^VISA/)
    await type('Amount', '40')
    await tap('Review Deposit')
    await type('CVV (3 digits)', '123')
    await tap(/authorized/)
    await tap(/chargeback/i)
    // The pattern leaves the cents open. The history further down shows the full charge: 40 plus
    // 4.5% is $41.80.
    await tap(/^Pay \$4/)
    await see('Order Successful')
    await tap('Close')

    await tap('Cash out')
    // More than the 200 at the start and the 40 just added, so the review stays disabled.
    await type('Amount', '500')
    await see('Amount exceeds your withdrawable balance')
    expect(await isEnabled('Review Withdrawal')).toBe(false)
    await type('Amount', '50')
    await tap('Review Withdrawal')
    await tap(/authorized/)
    await tap('Continue')
    await see('Order Successful')
    await tap('Close')
    await tap('History')
    await see(/Deposit.*\$41\.80/)
    await tap(/Withdrawal.*\$50\.00/)
    await see('Transaction Details')
    expect(await control('/audit')).toMatchObject({ balanced: true })
  })
})
