import { APIOverrides } from '@quorvex/api'

import { cleanup, waitFor } from '@testing-library/react-native'
import type { TestPlayer } from '../controls'
import { device, drawnWords, lookAway, openApp, see, tap, type } from './phone'
import { buy, control, newGame, newPlayer, ORIGIN } from './service'
import { HOME } from './traders'

/** Opens the app at an address as a player of the walk's own. */
export async function signIn(next: string) {
  const player = await newPlayer({ cash: 100 })
  await comeBackAs(player, next)
  await see(/^Cash, /)
  return player
}

export async function openAppAs(
  { username, password }: Pick<TestPlayer, 'username' | 'password'>,
  next: string,
) {
  await leave()
  await openApp(`/sign-in?next=${encodeURIComponent(next)}`)
  await type('Username, email or phone', username)
  await type('Password', password)
  await tap('Sign in')
}

/** Closes the app, and leaves nobody signed in. */
export async function leave() {
  cleanup()
  await APIOverrides.logoutApp()
}

/** Opens the app for a player who signed in there on an earlier visit. */
export async function comeBackAs(player: TestPlayer, address: string, routes?: string) {
  await leave()
  keepSession(player)
  await openApp(address, routes)
}

export function keepSession({
  access_token,
  refresh_token,
  player_id,
  expire_datetime: auth_expire_time,
}: TestPlayer) {
  const secrets = { access_token, refresh_token, player_id, auth_expire_time }
  for (const [name, secret] of Object.entries(secrets)) device.secrets.set(name, secret)
}

/** Who has agreed, chosen a PIN and left an address comes to the bank. */
export async function openBankPage(player: TestPlayer) {
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  await comeBackAs(player, '/wallet')
  await tap('Link a bank account')
  await tap('Continue to your bank')
  await see('Waiting for your bank')
}

/** Answers on the page of a bank or of PayPal that the app has opened last, and comes back from it. */
export async function answerAtProvider(answer: string) {
  await answerBehind(answer)
  await lookAway()
}

/** The same, while the app stays in front. */
export async function answerBehind(answer: string) {
  const page =
    device.log.findLast(deed => deed.startsWith('opened '))?.slice('opened '.length) ?? ''
  const headers = { 'content-type': 'application/x-www-form-urlencoded' }
  await fetch(page, { method: 'POST', headers, body: answer })
}

/** The provider of the photo ID tells the service what it has found. */
export async function decideOnPhotoId({ phone, email }: TestPlayer, outcome: string) {
  await fetch(`${ORIGIN}/providers/photo-id/jobs`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ phone, email, outcome }),
  })
}

/** A player of the walk's own whose wallet is set up. */
export async function playerWithWallet(cash: number, stages: object = {}) {
  const player = await newPlayer({ cash })
  await stage(player, { pin: '2468', methods: ['bank', 'card'], ...stages })
  return player
}

export const stage = ({ player_id }: TestPlayer, stages: object) =>
  control('/payments', { player_id, ...stages })

/** Whether what shows takes a press. */
export async function takesPress(wanted: string) {
  const { view } = await see(wanted)
  return !view.props.accessibilityState?.disabled
}

/** Waits until the page beneath an open sheet says so. */
export const seeBeneath = (text: string) => waitFor(() => expect(drawnWords()).toContain(text))

/** Chooses what the open deposit is paid with. */
export async function payWith(method: RegExp) {
  await tap(/^Pay with/)
  await tap(method)
}

/** All that a deposit by card asks for. */
export async function fillInCard() {
  await payWith(/^VISA/)
  await type(/^Security code/, '123')
  await tap(/authorised user/)
}

/** Makes the open ticket ready to be sent: an amount, and the location that real money needs. */
export async function fillTicket() {
  await tap('Amount 0 dollars')
  for (const key of ['1', '2', 'Done']) await tap(key)
  await see('Amount 12 dollars')
  await tap('Use my location')
  await tap('Continue')
  await tap('Back to your order')
}

type OfferDetails = { h2h_id?: string; expire_time?: string }

/** The player puts $10 on the home team at 40¢, for everybody or for one other. Answers the order's id. */
export const offerFrom = async (player_id: string, details?: OfferDetails) =>
  buy({ player_id }, await newGame(), HOME, 0.4, 10, details)
