import type { TestPlayer } from '../controls'
import type { Game } from '../games'
import { openApp, see, tap, type } from './phone'
import { control, newPlayer } from './service'

/** Opens the app at an address as a player of the walk's own. */
export async function signIn(next: string) {
  const player = await newPlayer({ cash: 100 })
  await openAppAs(player, next)
  await see(/^Cash, /)
  return player
}

export async function openAppAs(
  { username, password }: Pick<TestPlayer, 'username' | 'password'>,
  next: string,
) {
  await openApp(`/sign-in?next=${encodeURIComponent(next)}`)
  await type('Username, email or phone', username)
  await type('Password', password)
  await tap('Sign in')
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
