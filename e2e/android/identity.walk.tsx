/*
 * Takes players who are not yet verified through the ways to prove who they are: a link to their
 * bank, a photo ID check, or one after the other. The bank and the ID provider are played by
 * helpers that give their answers, while the app itself is tapped and read. The app may learn of a
 * result later, so tests wait for a text, or leave the app for a minute to have it look again.
 * Several tests start from `openBankPage`, which must come before the provider's answer.
 */
import type { PaymentAccount, PlayerAddress } from '@quorvex/api'
import { fireEvent, screen } from '@testing-library/react-native'
import type { TestPlayer } from '../controls'
import {
  device,
  followLink,
  goBack,
  overflowingTexts,
  screenText,
  see,
  switchAppAndBack,
  tap,
  type,
} from './phone'
import { control, newPlayer, sendAs } from './service'
import { answerAtProvider, decideOnPhotoId, openAppSignedIn, openBankPage, signInAs } from './steps'

/**
 * Details come last, so a caller can also override `verified`.
 */
const newcomer = (details: object = {}) => newPlayer({ verified: false, ...details })

/**
 * Decides the photo ID check, and sends the message with which its web page
 * reports that the player is done.
 */
async function finishCheck(player: TestPlayer, outcome = 'verified') {
  // The decision goes out before the message, so that it is there when the app hears `done`. The
  // message carries no outcome; that has to come from the service.
  await see('Loading verification…')
  await decideOnPhotoId(player, outcome)
  const done = { nativeEvent: { data: '{"type":"done"}' } }
  fireEvent(screen.getByLabelText('Photo ID check'), 'message', done)
}

test('a new player who wants to deposit sets up the wallet, links a bank and gets to the deposit', async () => {
  device.location = 'granted'
  await signInAs(await newcomer(), '/wallet?view=deposit')
  await tap(/^I have read and agree/)
  expect(overflowingTexts()).toEqual([])
  await tap('Agree and continue')
  await type('Choose a PIN', '7351')
  await type('Enter it again', '7351')
  expect(overflowingTexts()).toEqual([])
  await tap('Set my PIN')

  await tap('Link a bank account')
  await tap('Use my location')
  // The button says "Locating…" until the address is filled in.
  await see('Use my location')
  // Just the ZIP code is typed; city and state come from the phone's location.
  await type('ZIP code', '10007')
  expect(overflowingTexts()).toEqual([])
  await tap('Save and continue')
  await see('New York, NY 10007')
  expect(overflowingTexts()).toEqual([])
  await tap('Continue to your bank')
  await see('Waiting for your bank')

  // `answer` is what the player does at the bank, and `report` what the bank then says about them:
  // `same` verifies, `other` leads to a review, `refused` turns them down, and `silent` leaves the
  // app waiting.
  await answerAtProvider('answer=yes&report=same')
  await see("You're verified")
  expect(overflowingTexts()).toEqual([])
  await tap('Go to my wallet')
  await see('Amount')
})

test('a bank that was linked while the app restarted is found without another press', async () => {
  const player = await newcomer()
  await openBankPage(player)
  // Opening the app anew stands for the restart. It shows the first step again, yet must notice
  // the answer by itself.
  await openAppSignedIn(player, '/wallet')
  await see('Link a bank account')
  await answerAtProvider('answer=yes&report=same')
  await see("You're verified")
})

test('when the check of a linked bank fails, the player can repeat it without linking the bank again', async () => {
  const player = await newcomer()
  const { player_id } = player
  const path = '/players/v2/verification/bank-link'
  // Nine failures leave room for repeated requests. Those not used up have to be deleted before
  // the retry, or it could fail too.
  await control('/faults', { player_id, path, status: 500, times: 9 })
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=same')
  await see('Your bank is linked')
  await control(`/faults?player_id=${player_id}`, undefined, 'DELETE')
  await tap('Try again')
  await see("You're verified")
})

test('the app still waits for a slow bank after the player started to link another one and went back', async () => {
  const player = await newcomer()
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=silent')
  await see('Checking with your bank')
  await switchAppAndBack({ minutes: 1 })
  await tap('Try linking again')
  await see('Continue to your bank')
  await tap('Back')
  await see('Checking with your bank')
  // The bank stays silent, so the result is set as a photo ID decision. The page shows it only if
  // it still asks after `Back`.
  await decideOnPhotoId(player, 'verified')
  await see("You're verified")
})

test('a player who declined at the bank can try again, and keeps the billing address that they entered', async () => {
  const player = await newcomer()
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  await openAppSignedIn(player, '/wallet')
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
  // The account with a label is taken to be the linked bank. ZIP 12207 was typed before the
  // declined attempt, so a match shows that the address outlived it.
  const billed = accounts.find(({ account_label }: PaymentAccount) => account_label)
  const address = player_addresses.find(({ zip }: PlayerAddress) => zip === '12207')
  expect(billed.default_billing_address_id).toBe(address.player_address_id)
})

test('a player whom the bank refuses sees the reason, and can verify with a photo ID', async () => {
  const player = await newcomer()
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=refused')
  await see('We could not set up your wallet')
  await see('Your bank could not confirm who you are.')

  // From here, the player can try a photo ID check, and try again when that fails.
  await tap('Try verification again')
  await finishCheck(player, 'failed')
  await see('Checking your ID')
  await switchAppAndBack({ minutes: 1 })
  await see('We could not verify your ID')
  await tap('Try again')
  await finishCheck(player, 'review')
  await switchAppAndBack({ minutes: 1 })
  await see("We're taking a look")
})

test('a player who was verified by photo ID can use the wallet, and needs a bank only to withdraw', async () => {
  const player = await newcomer()
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  await openAppSignedIn(player, '/wallet')
  await see('Link a bank account')
  // No check was opened in the app here, so it finds the decision on its return.
  await decideOnPhotoId(player, 'review')
  await switchAppAndBack({ minutes: 1 })
  await see(/^We are checking what you showed us/)
  await decideOnPhotoId(player, 'verified')
  await switchAppAndBack({ minutes: 1 })
  await see('Your wallet is open and ready to use.')
  await see('Link a bank to withdraw')
})

test('a player under 18 is told that they are too young to verify', async () => {
  // Counted from the current year, the player is 15 on any day the test runs.
  const player = await newcomer({ dob: `${new Date().getFullYear() - 15}-01-01` })
  await openAppSignedIn(player, '/verify-identity')
  await see('You need to be 18 to verify')
})

test('a photo ID verifies a player whose bank check is in review', async () => {
  const player = await newcomer()
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=other')
  await see("We're taking a look")
  await tap('Verify with a photo ID instead')
  await finishCheck(player)
  await see('Verified — deposits and payouts are open.')
})

test('a player whose bank check is in review can choose a photo ID even if the service doesn’t ask for one', async () => {
  const player = await newcomer()
  const { player_id } = player
  await control('/payments', { player_id, methods: ['bank'] })
  // A fault with status 200 replaces the answer by the given body: a review that asks for no
  // document. Ten times, as the app may read the status repeatedly.
  await control('/faults', {
    player_id,
    path: '/players/v2/verification/status',
    status: 200,
    body: { verification: { state: 'review', escalate_to_document: false } },
    times: 10,
  })
  await openAppSignedIn(player, '/wallet')
  await tap('Verify with a photo ID instead')
  await see('Loading verification…')
})

test('a player who was verified while the app was closed is not asked for another photo ID', async () => {
  const player = await newcomer()
  await decideOnPhotoId(player, 'verified')
  const { player_id } = player
  const path = '/players/v2/verification/status'
  // Two answers fail, then the true state comes through, and `Reload` must show it instead of a
  // new check.
  await control('/faults', { player_id, path, status: 400, times: 2 })
  await openAppSignedIn(player, '/verify-identity')
  await see('Couldn’t load the verification step')
  await tap('Reload')
  await see('Verified — deposits and payouts are open.')
})

test('the result of a photo ID check doesn’t take the player away from another page', async () => {
  const player = await newcomer()
  await openAppSignedIn(player, '/verify-identity')
  // `silent` ends the player's part without a result, which leaves time to open another page
  // before the decision.
  await finishCheck(player, 'silent')
  await see('Checking your ID')
  await followLink('quorvex://notifications')
  await see('Unread')
  await decideOnPhotoId(player, 'verified')
  await see('You’re verified')
  await switchAppAndBack({ minutes: 1 })
  // `Mark all read` belongs to the notifications, so the player is still there.
  expect(screenText()).toContain('Mark all read')
  await goBack()
  await see('Verified — deposits and payouts are open.')
})
