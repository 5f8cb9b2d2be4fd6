import type { PaymentAccount, PlayerAddress } from '@quorvex/api'
import { fireEvent, screen } from '@testing-library/react-native'
import type { TestPlayer } from '../controls'
import { device, followLink, goBack, lookAway, see, spilledWords, tap, type, words } from './phone'
import { control, newPlayer, sendAs } from './service'
import { answerAtProvider, comeBackAs, decideOnPhotoId, openAppAs, openBankPage } from './steps'

const newcomer = (details: object = {}) => newPlayer({ verified: false, ...details })

/**
 * Decides the photo ID check, and sends the message with which its web page
 * reports that the player is done.
 */
async function finishCheck(player: TestPlayer, outcome = 'verified') {
  await see('Loading verification…')
  await decideOnPhotoId(player, outcome)
  const done = { nativeEvent: { data: '{"type":"done"}' } }
  fireEvent(screen.getByLabelText('Photo ID check'), 'message', done)
}

test('who came for a deposit gets to it by way of the bank', async () => {
  device.location = 'granted'
  await openAppAs(await newcomer(), '/wallet?view=deposit')
  await tap(/^I have read and agree/)
  expect(spilledWords()).toEqual([])
  await tap('Agree and continue')
  await type('Choose a PIN', '7351')
  await type('Enter it again', '7351')
  expect(spilledWords()).toEqual([])
  await tap('Set my PIN')

  await tap('Link a bank account')
  await tap('Use my location')
  // The button says "Locating…" until the address is filled in.
  await see('Use my location')
  await type('ZIP code', '10007')
  expect(spilledWords()).toEqual([])
  await tap('Save and continue')
  await see('New York, NY 10007')
  expect(spilledWords()).toEqual([])
  await tap('Continue to your bank')
  await see('Waiting for your bank')

  await answerAtProvider('answer=yes&report=same')
  await see("You're verified")
  expect(spilledWords()).toEqual([])
  await tap('Go to my wallet')
  await see('Amount')
})

test('a bank linked while the app was started anew is found without another press', async () => {
  const player = await newcomer()
  await openBankPage(player)
  await comeBackAs(player, '/wallet')
  await see('Link a bank account')
  await answerAtProvider('answer=yes&report=same')
  await see("You're verified")
})

test('a linked bank that couldn’t be checked is asked about again, not linked once more', async () => {
  const player = await newcomer()
  const { player_id } = player
  const path = '/players/v2/verification/bank-link'
  await control('/faults', { player_id, path, status: 500, times: 9 })
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=same')
  await see('Your bank is linked')
  await control(`/faults?player_id=${player_id}`, undefined, 'DELETE')
  await tap('Try again')
  await see("You're verified")
})

test('a bank that takes long is still awaited by whoever went to link another, and came back', async () => {
  const player = await newcomer()
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=silent')
  await see('Checking with your bank')
  await lookAway({ minutes: 1 })
  await tap('Try linking again')
  await see('Continue to your bank')
  await tap('Back')
  await see('Checking with your bank')
  await decideOnPhotoId(player, 'verified')
  await see("You're verified")
})

test('who shares nothing at the bank can try again, and is billed where they said', async () => {
  const player = await newcomer()
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  await comeBackAs(player, '/wallet')
  await tap('Link a bank account')
  await tap('Change')
  await type('Street address', '9 Mill Lane')
  await type('City', 'Albany')
  await type('State', 'New York')
  await type('ZIP code', '12207')
  await tap('Save and continue')
  await tap('Continue to your bank')
  await see('Waiting for your bank')
  await answerAtProvider('answer=no')
  await see(/^Your bank did not complete the link\./)
  await tap('Try again')
  await see('Waiting for your bank')
  await answerAtProvider('answer=yes&report=same')
  await see("You're verified")

  const { accounts } = await sendAs(player, '/payments/v1/accounts/me')
  const { player_addresses } = await sendAs(player, '/players/v1/players/addresses/me')
  const billed = accounts.find(({ account_label }: PaymentAccount) => account_label)
  const address = player_addresses.find(({ zip }: PlayerAddress) => zip === '12207')
  expect(billed.default_billing_address_id).toBe(address.player_address_id)
})

test('whoever the bank refuses reads why', async () => {
  const player = await newcomer()
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=refused')
  await see('We could not set up your wallet')
  await see('Your bank could not confirm who you are.')

  // From here, the player can try a photo ID check, and try again when that fails.
  await tap('Try verification again')
  await finishCheck(player, 'failed')
  await see('Checking your ID')
  await lookAway({ minutes: 1 })
  await see('We could not verify your ID')
  await tap('Try again')
  await finishCheck(player, 'review')
  await lookAway({ minutes: 1 })
  await see("We're taking a look")
})

test('whoever was verified by photo reads nothing of a bank', async () => {
  const player = await newcomer()
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  await comeBackAs(player, '/wallet')
  await see('Link a bank account')
  await decideOnPhotoId(player, 'review')
  await lookAway({ minutes: 1 })
  await see(/^We are checking what you showed us/)
  await decideOnPhotoId(player, 'verified')
  await lookAway({ minutes: 1 })
  await see('Your wallet is open and ready to use.')
  await see('Link a bank to withdraw')
})

test('who is too young for a photo ID goes back to their account', async () => {
  const player = await newcomer({ dob: `${new Date().getFullYear() - 15}-01-01` })
  await comeBackAs(player, '/verify-identity')
  await see('You need to be 18 to verify')
})

test('a photo ID settles what the bank left open', async () => {
  const player = await newcomer()
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=other')
  await see("We're taking a look")
  await tap('Verify with a photo ID instead')
  await finishCheck(player)
  await see('Verified — deposits and payouts are open.')
})

test('whoever’s bank is in review may show a photo ID, though nobody asks for one', async () => {
  const player = await newcomer()
  const { player_id } = player
  await control('/payments', { player_id, methods: ['bank'] })
  await control('/faults', {
    player_id,
    path: '/players/v2/verification/status',
    status: 200,
    body: { verification: { state: 'review', escalate_to_document: false } },
    times: 10,
  })
  await comeBackAs(player, '/wallet')
  await tap('Verify with a photo ID instead')
  await see('Loading verification…')
})

test('whoever was verified while the app was closed is asked for no other photo ID', async () => {
  const player = await newcomer()
  await decideOnPhotoId(player, 'verified')
  const { player_id } = player
  const path = '/players/v2/verification/status'
  await control('/faults', { player_id, path, status: 400, times: 2 })
  await comeBackAs(player, '/verify-identity')
  await see('Couldn’t load the verification step')
  await tap('Reload')
  await see('Verified — deposits and payouts are open.')
})

test('whoever is elsewhere when the photo ID is decided on stays there', async () => {
  const player = await newcomer()
  await comeBackAs(player, '/verify-identity')
  await finishCheck(player, 'silent')
  await see('Checking your ID')
  await followLink('quorvex://notifications')
  await see('Unread')
  await decideOnPhotoId(player, 'verified')
  await see('You’re verified')
  await lookAway({ minutes: 1 })
  expect(words()).toContain('Mark all read')
  await goBack()
  await see('Verified — deposits and payouts are open.')
})
