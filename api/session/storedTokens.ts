import { otherTabs } from '@quorvex/platform/otherTabs'
import { secureStore } from '@quorvex/platform/secureStore'
import { withLock } from '@quorvex/platform/withLock'
import type { Id } from '../transport/wire'

export type TokenBundle = {
  access_token: string
  refresh_token: string
  expire_datetime: string
  player_id: string
}

/**
 * The player whose tokens this browser tab has stored. Undefined if it stored none, or if the player's id
 * isn't known yet.
 */
let tabPlayer: string | undefined

export function setTabPlayer(playerId: Id | undefined) {
  tabPlayer = playerId === undefined ? undefined : String(playerId)
}

/** Returns false if another browser tab has signed this tab's player out, or somebody else in. */
export async function isTabPlayerStored(): Promise<boolean> {
  return tabPlayer === undefined || (await storedPlayerId()) === tabPlayer
}

export async function storedPlayerId(): Promise<string | undefined> {
  return (await secureStore.get('player_id')) ?? undefined
}

export function storedRefreshToken(): Promise<string | null> {
  return secureStore.get('refresh_token')
}

/** Returns the stored tokens, or undefined if one of them is missing. */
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
  return withTokenLock(async () => {
    await secureStore.set('access_token', accessToken)
    if (playerId) await secureStore.set('player_id', String(playerId))
    if (refreshToken) await secureStore.set('refresh_token', refreshToken)
    if (expiry) await secureStore.set('auth_expire_time', expiry)
  })
}

/** Removes the tokens at sign-out, and signs the player out in all other browser tabs. */
export async function clearTokens(): Promise<void> {
  await removeKeys('refresh_token', 'access_token', 'player_id', 'auth_expire_time')
  otherTabs.postSessionChange()
}

/**
 * Removes the tokens of an expired session. The player id stays, because other browser tabs would take its
 * removal for a sign-out.
 */
export function removeTokens(): Promise<void> {
  return removeKeys('refresh_token', 'access_token', 'auth_expire_time')
}

/**
 * Removes the keys in the given order. The refresh token comes first, because it is valid longest: the player
 * may close the app before the other keys are removed.
 */
function removeKeys(...keys: string[]): Promise<void> {
  return withTokenLock(async () => {
    for (const key of keys) await secureStore.remove(key)
  })
}

/**
 * Runs token writes one after the other, so that a sign-out and a token refresh can't leave a mix of old and
 * new tokens.
 */
function withTokenLock(task: () => Promise<void>): Promise<void> {
  return withLock('tokens', task)
}
