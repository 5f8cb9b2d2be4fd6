import type { TestPlayer } from '../controls'
import { openApp, see, tap, type } from './phone'
import { newPlayer } from './service'

/** Opens the app at an address as a player of the walk's own. */
export async function signIn(next: string) {
  const player = await newPlayer({ cash: 100 })
  await openAppAs(player, next)
  await see(/^Cash, /)
  return player
}

export async function openAppAs({ username, password }: TestPlayer, next: string) {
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
