/*
 * Walks newcomers through the photo ID check, both on its own and after the bank refused them or
 * left the matter open. Each test creates an unverified player on the service, leads them to the
 * check, and has `finishCheck` deliver an outcome. What the app shows next depends on that outcome
 * and on where the player came from, such as a reward or a ticket.
 */
import { fireEvent, screen } from '@testing-library/react-native'
import type { TestPlayer } from '../controls'
import type { Game } from '../games'
import { look, lookAway, see, tap, type, words } from './phone'
import { control, newPlayer } from './service'
import { answerAtProvider, comeBackAs, decideOnPhotoId, openBankPage } from './steps'

/**
 * The details are spread last, so a test can override `verified`, too.
 */
const newcomer = (details: object = {}) => newPlayer({ verified: false, ...details })

/** The player has held their ID up: the page in which they did says so. */
async function finishCheck(player: TestPlayer, outcome = 'verified') {
  // The check must be on the screen by now, because the message below is fired at its view.
  await see('Loading verification…')
  // The service gets the outcome before the app hears that the player is done. In the reverse
  // order, the app could ask for a result that doesn't exist yet.
  await decideOnPhotoId(player, outcome)
  const done = { nativeEvent: { data: '{"type":"done"}' } }
  fireEvent(screen.getByLabelText('Photo ID check'), 'message', done)
}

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

test('whoever the bank refuses goes on with a photo ID, and reads that this is being looked at', async () => {
  const player = await newcomer({ newcomer: true })
  await openBankPage(player)
  await answerAtProvider('answer=yes&report=refused')
  await see('We could not set up your wallet')
  await see('Your bank could not confirm who you are.')
  await tap('Verify with a photo ID instead')
  await finishCheck(player, 'failed')
  // For a while it may be the old refusal that still stands.
  await lookAway({ minutes: 1 })
  await see('Open the help center')

  await comeBackAs(player, '/account')
  await tap('Try verification again')
  await finishCheck(player, 'review')
  await see("We're taking a look")
  await comeBackAs(player, '/wallet')
  await see(/^We are checking what you sent us/)

  // The absence of the prompt means something only once “First steps” is there, as a page that is
  // still loading wouldn't show it either.
  await comeBackAs(player, '/markets')
  await tap('Skip')
  await see('First steps')
  expect(words()).not.toContain('Verify to unlock cash')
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

test('who verifies to claim a reward comes to it', async () => {
  const player = await newcomer({ referral_code: 'kickoff' })
  await comeBackAs(player, '/verify-identity?claim=1')
  await finishCheck(player)
  await tap('Claim my reward')
  await see('YOUR REWARD')
})

test('a ticket comes back once the photo ID that it took has been checked, not before', async () => {
  const player = await newcomer()
  // Gives the newcomer a wallet with a PIN, though they are still unverified.
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  const { contest_id, outcomes } = await control<Game>('/games', {})
  // The fallback to an empty object only satisfies the destructuring. Without a “Winner” outcome,
  // the hash would be undefined.
  const { order_context_hash } = outcomes.find(({ market }) => market === 'Winner') ?? {}
  const { player_id } = await newPlayer({ cash: 100 })
  // Another player's order gives the newcomer something to trade against. An offer of 60 cents on
  // one side leaves the other side at 1 - 0.6 = 0.4, which is the “40 cents” that is tapped below.
  await control('/orders', { player_id, order_context_hash, price: 0.6, amount: 20 })
  await comeBackAs(player, `/markets/${contest_id}?contest_type=team`)
  await tap(/ to win at 40 cents$/)
  await tap('Set up my wallet')
  await tap('Verify a different way')
  await finishCheck(player)
  // The pattern ends after “to win”, so it can't match the board's control, whose label goes on
  // with the price. Only the ticket's return satisfies it.
  await see(/ to win$/)
})
