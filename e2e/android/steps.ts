import { APIOverrides } from '@quorvex/api'

import { cleanup, waitFor } from '@testing-library/react-native'
import type { TestPlayer } from '../controls'
import { device, openApp, renderedText, see, switchAppAndBack, tap, type } from './phone'
import { buy, control, newGame, newPlayer, ORIGIN } from './service'
import { HOME } from './tradingHelpers'

/** Opens the app at a URL, signed in as a new player. */
export async function openAppAsNewPlayer(next: string) {
  const player = await newPlayer({ cash: 100 })
  await openAppSignedIn(player, next)
  await see(/^Cash, /)
  return player
}

export async function signInAs(
  { username, password }: Pick<TestPlayer, 'username' | 'password'>,
  next: string,
) {
  await closeAndSignOut()
  await openApp(`/sign-in?next=${encodeURIComponent(next)}`)
  await type('Username, email or phone', username)
  await type('Password', password)
  await tap('Sign in')
}

/** Closes the app, and signs the player out. */
export async function closeAndSignOut() {
  cleanup()
  await APIOverrides.logoutApp()
}

/** Opens the app for a player who is still signed in from an earlier visit. */
export async function openAppSignedIn(player: TestPlayer, url: string, routes?: string) {
  await closeAndSignOut()
  storeSession(player)
  await openApp(url, routes)
}

export function storeSession({
  access_token,
  refresh_token,
  player_id,
  expire_datetime: auth_expire_time,
}: TestPlayer) {
  const secrets = { access_token, refresh_token, player_id, auth_expire_time }
  for (const [name, secret] of Object.entries(secrets)) device.secureStore.set(name, secret)
}

/**
 * Opens the bank's page for linking an account. The player has already accepted the terms,
 * chosen a PIN and saved an address.
 */
export async function openBankPage(player: TestPlayer) {
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  await openAppSignedIn(player, '/wallet')
  await tap('Link a bank account')
  await tap('Continue to your bank')
  await see('Waiting for your bank')
}

/** Submits an answer on the bank's or PayPal's page that the app has opened last, and returns to the app. */
export async function answerAtProvider(answer: string) {
  await submitProviderAnswer(answer)
  await switchAppAndBack()
}

/** The same, but the app stays in the foreground. */
export async function submitProviderAnswer(answer: string) {
  const page =
    device.log.findLast(entry => entry.startsWith('opened '))?.slice('opened '.length) ?? ''
  const headers = { 'content-type': 'application/x-www-form-urlencoded' }
  await fetch(page, { method: 'POST', headers, body: answer })
}

/** Sends the service the result of a photo ID check, as the provider of these checks would. */
export async function decideOnPhotoId({ phone, email }: TestPlayer, outcome: string) {
  await fetch(`${ORIGIN}/providers/photo-id/jobs`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ phone, email, outcome }),
  })
}

/** Creates a player whose wallet is set up, with a PIN, a bank and a card. */
export async function playerWithWallet(cash: number, walletChanges: object = {}) {
  const player = await newPlayer({ cash })
  await changeWallet(player, { pin: '2468', methods: ['bank', 'card'], ...walletChanges })
  return player
}

export const changeWallet = ({ player_id }: TestPlayer, walletChanges: object) =>
  control('/payments', { player_id, ...walletChanges })

/** Whether a control on the screen is enabled. */
export async function isEnabled(wanted: string) {
  const { view } = await see(wanted)
  return !view.props.accessibilityState?.disabled
}

/** Waits until a text is rendered, even on the page beneath an open sheet. */
export const seeRendered = (text: string) => waitFor(() => expect(renderedText()).toContain(text))

/** Chooses the payment method in the open deposit form. */
export async function payWith(method: RegExp) {
  await tap(/^Pay with/)
  await tap(method)
}

/** Fills in everything that a deposit by card requires. */
export async function fillInCard() {
  await payWith(/^VISA/)
  await type(/^Security code/, '123')
  await tap(/authorised user/)
}

/** Completes the open ticket: enters an amount, and allows the location that real money requires. */
export async function fillTicket() {
  await tap('Amount 0 dollars')
  for (const key of ['1', '2', 'Done']) await tap(key)
  await see('Amount 12 dollars')
  await tap('Use my location')
  await tap('Continue')
  await tap('Back to your order')
}

type OfferDetails = { h2h_id?: string; expire_time?: string }

/**
 * Places a $10 buy at 40¢ on the home team of a new game, as an open offer or as a challenge to
 * one player. Returns the order's id.
 */
export const placeOffer = async (player_id: string, details?: OfferDetails) =>
  buy({ player_id }, await newGame(), HOME, 0.4, 10, details)
