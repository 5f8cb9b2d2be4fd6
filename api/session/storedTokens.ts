import { oneByOne } from '@quorvex/platform/oneByOne'
import { otherTabs } from '@quorvex/platform/otherTabs'
import { secureStore } from '@quorvex/platform/secureStore'
import type { Id } from '../transport/wire'

export type TokenBundle = {
  access_token: string
  refresh_token: string
  expire_datetime: string
  player_id: string
}

/** Whose tokens this program keeps on the device; unknown until the service has told who it is. */
let keptPlayer: string | undefined

export function setKeptPlayer(playerId: Id | undefined) {
  keptPlayer = playerId === undefined ? undefined : String(playerId)
}

/** Another browser tab may have signed the player out, or someone else in. */
export async function isKeptPlayerStored(): Promise<boolean> {
  return keptPlayer === undefined || (await storedPlayer()) === keptPlayer
}

export async function storedPlayer(): Promise<string | undefined> {
  return (await secureStore.get('player_id')) ?? undefined
}

export function storedRefreshToken(): Promise<string | null> {
  return secureStore.get('refresh_token')
}

/** The tokens that the device kept, if all of them are there. */
export async function storedTokens(): Promise<Omit<TokenBundle, 'player_id'> | undefined> {
  const access_token = await secureStore.get('access_token')
  const refresh_token = access_token && (await storedRefreshToken())
  const expire_datetime = refresh_token && (await secureStore.get('auth_expire_time'))
  if (!access_token || !refresh_token || !expire_datetime) return undefined
  return { access_token, refresh_token, expire_datetime }
}

export function cacheTokens(
  accessToken: string,
  playerId?: Id,
  refreshToken?: string,
  expiry?: string,
): Promise<void> {
  return write(async () => {
    await secureStore.set('access_token', accessToken)
    if (playerId) await secureStore.set('player_id', String(playerId))
    if (refreshToken) await secureStore.set('refresh_token', refreshToken)
    if (expiry) await secureStore.set('auth_expire_time', expiry)
  })
}

/** The player has signed out: so they have in all browser tabs. */
export async function clearTokens(): Promise<void> {
  await remove('refresh_token', 'access_token', 'player_id', 'auth_expire_time')
  otherTabs.tellSessionChange()
}

/** The session ran out. Whose it was stays known: other tabs stay on their pages, and find out by themselves. */
export function removeTokens(): Promise<void> {
  return remove('refresh_token', 'access_token', 'auth_expire_time')
}

/** The one that lasts longest goes first: whoever signs out may close the app between two of them. */
function remove(...keys: string[]): Promise<void> {
  return write(async () => {
    for (const key of keys) await secureStore.remove(key)
  })
}

/** Token writes wait for each other, so a sign-out never ends between two of them. */
function write(work: () => Promise<void>): Promise<void> {
  return oneByOne('tokens', work)
}
