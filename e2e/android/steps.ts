import { APIOverrides } from '@quorvex/api'
import { cleanup } from '@testing-library/react-native'
import type { TestPlayer } from '../controls'
import type { Game } from '../games'
import { minutesToStart } from '../minutesToStart'
import { device, openApp, see, tap, type } from './phone'
import { control, newPlayer } from './service'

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
async function leave() {
  cleanup()
  await APIOverrides.logoutApp()
}

/** Opens the app for a player who signed in there on an earlier visit. */
export async function comeBackAs(player: TestPlayer, address: string) {
  await leave()
  keepSession(player)
  await openApp(address)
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

/** Makes the open ticket ready to be sent: an amount, and the location that real money needs. */
export async function fillTicket() {
  await tap('Amount 0 dollars')
  for (const key of ['1', '2', 'Done']) await tap(key)
  await see('Amount 12 dollars')
  await tap('Use my location')
  await tap('Continue')
  await tap('Back to your order')
}

type Placed = { portfolio_entry: { resting_buy_orders: { order_id: string }[] } }
type OfferDetails = { h2h_id?: string; expire_time?: string }

/** The player puts $10 on the home team at 40¢, for everybody or for one other. Answers the order's id. */
export async function offerFrom(player_id: string, details: OfferDetails = {}) {
  const { outcomes } = await control<Game>('/games', {})
  const home = outcomes.find(({ market, side }) => market === 'Winner' && side === 'home')
  const placed = await control<Placed>('/orders', {
    player_id,
    order_context_hash: home?.order_context_hash,
    price: 0.4,
    amount: 10,
    ...details,
  })
  return placed.portfolio_entry.resting_buy_orders[0]?.order_id
}

/** A game of the walk's own, and today's board with that game alone. */
export async function gameOnBoard() {
  const away = `Visitors ${Date.now()}`
  const details = { league_id: '11', starts_in_minutes: minutesToStart(), away, home: 'Hosts' }
  const { contest_id, outcomes } = await control<Game>('/games', details)
  const buy = async (player_id: string, side: 'away' | 'home', price: number, amount = 10) => {
    const outcome = outcomes.find(each => each.market === 'Winner' && each.side === side)
    const { order_context_hash } = outcome ?? {}
    const order = { player_id, order_context_hash, price, amount }
    const { order_context } = await control<{ order_context: { order_ids: [string] } }>(
      '/orders',
      order,
    )
    return order_context.order_ids[0]
  }
  const board = `/markets?league_id=11&q=${encodeURIComponent(away)}`
  return { contest_id, buy, board }
}
