import { openApp, see, tap, type } from './phone'
import { newPlayer } from './service'

/** Opens the app at an address as a player of the walk's own. */
export async function signIn(next: string) {
  const player = await newPlayer({ cash: 100 })
  await openApp(`/sign-in?next=${encodeURIComponent(next)}`)
  await type('Username, email or phone', player.username)
  await type('Password', player.password)
  await tap('Sign in')
  await see(/^Cash, /)
  return player
}
