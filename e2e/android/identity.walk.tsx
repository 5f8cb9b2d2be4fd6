import type { PaymentAccount, PlayerAddress } from '@quorvex/api'
import { useLocationStore } from '@quorvex/exchange/location'
import { fireEvent, screen } from '@testing-library/react-native'
import type { TestPlayer } from '../controls'
import type { Game } from '../games'
import { device, followLink, goBack, look, lookAway, see, tap, type, words } from './phone'
import { control, newPlayer, sendAs } from './service'
import {
  answerAtProvider,
  answerBehind,
  comeBackAs,
  decideOnPhotoId,
  openAppAs,
  openBankPage,
} from './steps'

const newcomer = (details: object = {}) => newPlayer({ verified: false, ...details })

/** The player has held their ID up: the page in which they did says so. */
async function finishCheck(player: TestPlayer, outcome = 'verified') {
  await see('Loading verification…')
  await decideOnPhotoId(player, outcome)
  const done = { nativeEvent: { data: '{"type":"done"}' } }
  fireEvent(screen.getByLabelText('Photo ID check'), 'message', done)
}

// The first test here: an app that has just been opened doesn’t know its services yet.
test('whose profile can’t pass finishes it first, and the check follows', async () => {
  const player = await newcomer({ dob: '' })
  await comeBackAs(player, '/verify-identity')
  await tap('Finish my profile')
  await type('Date of birth', '03051988')
  await tap('Continue')
  await see('Your email')
  await tap('Later')
  await see('Loading verification…')
  expect(look('photo ID')).toEqual([])
  await finishCheck(player)
  await see('Verified — deposits and payouts are open.')
})

test('who came for a deposit gets to it by way of the bank', async () => {
  device.location = 'granted'
  await openAppAs(await newcomer(), '/wallet?view=deposit')
  await tap(/^I have read and agree/)
  expect(look('terms')).toEqual([])
  await tap('Agree and continue')
  await type('Choose a PIN', '7351')
  await type('Enter it again', '7351')
  expect(look('PIN')).toEqual([])
  await tap('Set my PIN')

  await tap('Link a bank account')
  await tap('Use my location')
  // It said "Locating…" until the fields were filled in.
  await see('Use my location')
  await type('ZIP code', '10007')
  expect(look('address')).toEqual([])
  await tap('Save and continue')
  await see('New York, NY 10007')
  expect(look('bank')).toEqual([])
  await tap('Continue to your bank')
  await see('Waiting for your bank')

  await answerAtProvider('answer=yes&report=same')
  await see("You're verified")
  expect(look('verified')).toEqual([])
  await tap('Go to my wallet')
  await see('Amount')
})

test('who is too young reads so before the first step', async () => {
  const player = await newcomer({ dob: `${new Date().getFullYear() - 15}-01-01` })
  await comeBackAs(player, '/wallet')
  await see('You need to be 18 to verify')
  expect(words()).not.toContain('I have read and agree')
})

test('a bank linked while the app was started anew is found without another press', async () => {
  const player = await newcomer()
  await openBankPage(player)
  await comeBackAs(player, '/wallet')
  await see('Link a bank account')
  await answerBehind('answer=yes&report=same')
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

test('whoever the bank refuses goes on with a photo ID, and reads that this is being looked at', async () => {
  const player = await newcomer()
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=refused')
  await see('We could not set up your wallet')
  await see('Your bank could not confirm who you are.')
  await tap('Verify with a photo ID instead')
  await finishCheck(player, 'failed')
  await see('Open the help center')

  // The old refusal stands until the service hears of the new photo, also for whoever comes back.
  await comeBackAs(player, '/account')
  await tap('Try verification again')
  await finishCheck(player, 'silent')
  await see('Checking your ID')
  await lookAway({ minutes: 1 })
  await comeBackAs(player, '/verify-identity')
  await see('Checking your ID')
  await decideOnPhotoId(player, 'review')
  await see("We're taking a look")
  await comeBackAs(player, '/wallet')
  await see(/^We are checking what you sent us/)
})

test('who waits for a decision reads so before any step of a wallet of their own, and then what it is', async () => {
  const player = await newcomer()
  await comeBackAs(player, '/verify-identity')
  await finishCheck(player, 'review')
  await see("We're taking a look")
  // Nor is another photo asked for here: it could only undo the first.
  await comeBackAs(player, '/verify-identity')
  await see("We're taking a look")
  await comeBackAs(player, '/account')
  await tap('See how it stands')
  await see(/^We are checking what you sent us/)
  await decideOnPhotoId(player, 'verified')
  await tap('Go to my wallet')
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

test('a bank approved while the photo check is open ends that', async () => {
  const player = await newcomer()
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=other')
  await tap('Verify with a photo ID instead')
  await see('Loading verification…')
  await decideOnPhotoId(player, 'verified')
  await see('Verified — deposits and payouts are open.')
})

test('who verifies to claim a reward comes to it', async () => {
  const player = await newcomer({ referral_code: 'kickoff' })
  await comeBackAs(player, '/verify-identity?claim=1')
  await finishCheck(player)
  await tap('Claim my reward')
  await see('YOUR REWARD')
})

test('where no real money may be spent, the wallet says so before anything is typed', async () => {
  const { place } = device
  useLocationStore.getState().reset()
  device.location = 'granted'
  device.place = { latitude: 40.76, longitude: -111.89 }
  await comeBackAs(await newcomer(), '/wallet')
  const refusal = /^Real-money trading isn’t available in Utah\./
  await see(refusal)
  await tap(/^I have read and agree/)
  await tap('Agree and continue')
  await type('Choose a PIN', '7351')
  await type('Enter it again', '7351')
  await tap('Set my PIN')
  await see('Link a bank account')
  await see(refusal)

  device.place = place
  useLocationStore.getState().reset()
})

test('a ticket comes back once the photo ID that it took has been checked, not before', async () => {
  const player = await newcomer()
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  const { contest_id, outcomes } = await control<Game>('/games', {})
  const { order_context_hash } = outcomes.find(({ market }) => market === 'Winner') ?? {}
  const { player_id } = await newPlayer({ cash: 100 })
  await control('/orders', { player_id, order_context_hash, price: 0.6, amount: 20 })
  await comeBackAs(player, `/markets/${contest_id}?contest_type=team`)
  await tap(/ to win at 40 cents$/)
  await tap('Set up my wallet')
  await tap('Verify a different way')
  await finishCheck(player)
  await see(/ to win$/)
})
