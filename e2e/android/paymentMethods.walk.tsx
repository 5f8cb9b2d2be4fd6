/*
 * Manages payment methods, billing addresses and deposits in the wallet, including what happens
 * when the service refuses a change or its response is lost. Each test creates a player with some
 * methods, opens the wallet and works through its forms. Faults are set through the service just
 * before the tap that should meet them. Where the screen alone proves too little, a test asks the
 * service what it has stored, and compares that with what the app shows.
 */
import type { PaymentAccount, PlayerAddress } from '@quorvex/api'
import type { TestPlayer } from '../controls'
import { device, overflowingTexts, see, tap, type } from './phone'
import { textOf } from './phone/views'
import { control, newPlayer, sendAs } from './service'
import { openAppSignedIn, payWith } from './steps'

beforeEach(() => {
  device.location = 'granted'
})

/** Creates a verified player with these payment methods, and opens their wallet. */
async function openWallet(methods: string[]) {
  const player = await newPlayer({ cash: 0 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods })
  await openAppSignedIn(player, '/wallet')
  return player
}

/**
 * Asks the service directly, so a test can tell a stored change from one that only the page shows.
 */
const accountsOf = async (player: TestPlayer): Promise<PaymentAccount[]> =>
  (await sendAs(player, '/payments/v1/accounts/me')).accounts
const addressesOf = async (player: TestPlayer): Promise<PlayerAddress[]> =>
  (await sendAs(player, '/players/v1/players/addresses/me')).player_addresses

/**
 * Fits the address form of a stored method and of a deposit. The form for a new card has other
 * labels, such as “Street address”. The state is typed in full here, but the saved address reads
 * “NY”.
 */
async function typeAddress() {
  await type('Name', 'Ada Low')
  await type('Street', '9 Mill Lane')
  await type('City', 'Albany')
  await type('State', 'New York')
  await type('ZIP Code', '12207')
}

/**
 * Expects an open deposit form with a card selected. It enters no amount, so it relies on the form
 * starting at $25.
 */
async function depositByCard() {
  await type(/^Security code/, '123')
  await tap(/authorised user/)
  await tap('Deposit $25.00')
  await see('$25.00 is ready to trade.')
  await tap('Done')
}

test('a player can add a card, limit it, pause it and remove it', async () => {
  const player = await openWallet(['bank', 'crypto'])
  // Read before the card is added, to compare with the list after its removal.
  const others = await accountsOf(player)
  await tap('Add')
  expect(overflowingTexts()).toEqual([])
  await tap(/^Credit \/ Debit Card/)
  await type('Card number', '4111-1111-1111-1234')
  await type('Expires', '04/39')
  await type('CVC', '123')
  expect(overflowingTexts()).toEqual([])
  await tap('Add card')

  await tap(/^VISA/)
  await see('Spending control')
  expect(overflowingTexts()).toEqual([])
  await tap(/^Set Limit/)
  await tap('$100')
  await tap('Weekly')
  await tap(/^I understand/)
  expect(overflowingTexts()).toEqual([])
  await tap('Set Limit')

  await tap(/^VISA/)
  await see('$0.00 / $100.00 Weekly')
  await see('Remove spending limit')
  await tap(/^Billing Address/)
  await tap('New Address')
  expect(overflowingTexts()).toEqual([])
  await tap(/^Update Limit/)
  await tap('Back to the wallet')

  await tap(/^VISA/)
  await tap(/^Snooze/)
  await tap('7 days')
  await tap(/^I understand/)
  await tap('Snooze Account')
  await tap(/^VISA/)
  await see(/^7 days · Re-enables/)
  await tap(/Delete account/)
  await see('Account removed')
  const idOf = ({ account_id }: PaymentAccount) => account_id
  // Compares ids in order, so it also fails if the wrong account was removed.
  expect((await accountsOf(player)).map(idOf)).toEqual(others.map(idOf))
})

test('a refused change to a payment method is rolled back, and the page shows the reason', async () => {
  const player = await openWallet(['bank', 'card'])
  // Sets no `times`, and the test relies on the fault being used up by one request: the same
  // change succeeds when it is tried again.
  const refuse = (path: string, message: string) =>
    control('/faults', {
      player_id: player.player_id,
      path: `/payments/v1/accounts/account/${path}`,
      status: 409,
      body: { message },
    })
  await tap(/^VISA/)
  await tap(/^Billing Address/)
  await tap('New Address')
  await typeAddress()
  await refuse('address', 'That address is gone.')
  await tap('Save Address')
  await see(/That address is gone\./)
  // The row mustn't keep the address that the app showed in advance.
  expect(textOf((await see(/^Billing Address/)).view)).not.toContain('Ada Low')

  // The second attempt makes the new address the card's billing address, and the next deposit uses it.
  await tap(/^Billing Address/)
  // Only its use for the card was refused. The address itself was saved, so it can be picked from
  // the list without typing it again.
  await tap(/^Ada Low/)
  await see(/^Billing AddressAda Low/)
  await refuse('remove', 'A deposit is on its way.')
  await tap(/^Remove/)
  await see(/A deposit is on its way\./)
  await tap('Back to the wallet')
  await tap('Deposit')
  await payWith(/^VISA/)
  await depositByCard()
  const [old, added] = await addressesOf(player)
  const accounts = await accountsOf(player)
  const billed = (type: string) =>
    accounts.find(({ account_type }) => account_type === type)?.default_billing_address_id
  // The bank account keeps the address that the player started with, and the card alone has the
  // new one.
  expect([billed('ach'), billed('card')]).toEqual([
    old?.player_address_id,
    added?.player_address_id,
  ])

  // A single deposit can use another billing address, while the card keeps its own.
  await tap('Deposit')
  await payWith(/^VISA/)
  await tap(/^Billing address/)
  await tap(new RegExp(`^${old?.street}`))
  await depositByCard()
  const { transactions } = await sendAs(player, '/payments/v1/orders/me')
  const usedFor = ({ billing_address_id }: { billing_address_id: string }) => billing_address_id
  // The newest deposit comes first: the second used the old address, and the first used the card's
  // own.
  expect(transactions.map(usedFor)).toEqual([old?.player_address_id, added?.player_address_id])

  await tap(/^VISA/)
  await tap(/^Billing Address/)
  await tap('Remove 9 Mill Lane')
  await see('Address removed')
  expect(await addressesOf(player)).toMatchObject([{ player_address_id: old?.player_address_id }])
})

test('a change to a payment method whose response is lost shows as the service has stored it', async () => {
  const player = await openWallet(['card'])
  // With `drop: 'answer'` the service carries out the change, but the app never hears of it. This
  // differs from a refusal, after which nothing has changed.
  const loseResponse = (path: string, fault: object = {}) =>
    control('/faults', {
      player_id: player.player_id,
      path: `/payments/v1/accounts/account/${path}`,
      drop: 'answer',
      ...fault,
    })
  await tap(/^VISA/)
  await tap(/^Billing Address/)
  await tap('New Address')
  await typeAddress()
  await loseResponse('address')
  await tap('Save Address')
  const billing = await see(/^Billing AddressAda Low.*No answer yet/)
  // Without a response the app can't know the outcome, so it mustn't claim that the change failed.
  expect(textOf(billing.view)).not.toContain('not changed')

  // The delay keeps the request open for half a second, long enough for “Removing…” to be seen.
  await loseResponse('remove', { delay_ms: 500 })
  await tap(/^Remove/)
  await see(/Removing…/)
  await see('This payment method has been removed')
})

test('a player who adds an address for a deposit returns to the deposit', async () => {
  await openWallet(['card'])
  await tap('Deposit')
  await type('Amount', '40')
  await tap(/^Billing address/)
  await tap('Add an address')
  await typeAddress()
  await tap('Save Address')
  await see('9 Mill Lane, Albany, NY, 12207')
  // The amount was typed before the detour to the address form, and has to survive it.
  expect((await see('Amount')).view.props.value).toBe('40')
})

test('an address saved for a new card is kept until the player adds that card', async () => {
  await openWallet(['bank'])
  const startCard = async () => {
    await tap('Add')
    await tap(/^Credit \/ Debit Card/)
  }
  await startCard()
  await type('Card number', '4111 1111 1111 1234')
  await tap('Change')
  await type('Street address', '9 Mill Lane')
  await type('City', 'Albany')
  await type('State', 'NY')
  await type('ZIP code', '12207')
  await tap('Save address')
  await see('9 Mill Lane, Albany, NY, 12207')
  expect((await see('Card number')).view.props.value).toBe('4111 1111 1111 1234')
  // Leaves without adding the card. The address has to be there when the form is opened afresh.
  await tap('Back to the wallet')
  await startCard()
  await see('9 Mill Lane, Albany, NY, 12207')
})

test('when adding a card gets no response, the form keeps its text and tells the player where to look', async () => {
  const { player_id } = await openWallet(['card'])
  await tap('Add')
  await tap(/^Credit \/ Debit Card/)
  await type('Card number', '5111 1111 1111 1118')
  await type('Expires', '0439')
  await type('CVC', '123')
  const path = '/payments/v1/accounts'
  // Unlike `drop: 'answer'` further down, this fault leaves the card unadded, so the player can
  // safely send the same form again.
  await control('/faults', { player_id, path, drop: true, times: 2 })
  await tap('Add card')
  await see('No answer yet. Look at your payment methods before you try again.')
  expect((await see('Card number')).view.props.value).toBe('5111 1111 1111 1118')

  // Set this before the card exists, so that the app can't read its limits even once.
  await control('/faults', {
    player_id,
    path: '/payments/v1/limits/account/',
    status: 503,
    // The app also retries by itself, so the fault has to last until the test removes it.
    times: 1_000,
  })
  // This time the card is stored and only the response is lost, which is why the wallet lists it
  // although the form reports no answer.
  await control('/faults', { player_id, path: `${path}/account`, drop: 'answer' })
  await tap('Add card')
  await see('No answer yet. Look at your payment methods before you try again.')
  await tap('Back to the wallet')
  await tap(/^MASTERCARD/)
  await see("Couldn't load the limits of this account.")
  await tap('Try again')
  // The tap on “Try again” still met the fault. Once it is deleted, the app's own retry loads the
  // limits without another tap.
  await control(`/faults?player_id=${player_id}`, undefined, 'DELETE')
  await see(/^Set Limit/)
})
