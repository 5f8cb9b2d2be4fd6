import { secureStore } from '@quorvex/platform/secureStore'
import { isSignedIn } from './headers'
import { createSessionCheck } from './sessionEvents'
import { storedRefreshToken } from './storedTokens'
import { sendRefreshRequest } from './tokenRefresh'

/**
 * Storage key for the refresh token of a player who has signed out. The service unregisters a device from
 * push notifications only on behalf of its player. So the token stays until that request has succeeded, or
 * until somebody signs in.
 */
const STORAGE_KEY = 'left_refresh_token'

export async function keepSignedOutToken(): Promise<void> {
  const token = await storedRefreshToken()
  if (token) await secureStore.set(STORAGE_KEY, token)
}

export function forgetSignedOutToken(): Promise<void> {
  return secureStore.remove(STORAGE_KEY)
}

/**
 * If a signed-out player's device still has to be unregistered and nobody is signed in, calls
 * `unregisterDevice` with a new access token of that player.
 */
export async function withSignedOutToken(
  deviceId: string,
  unregisterDevice: (accessToken: string) => Promise<unknown>,
): Promise<void> {
  const isSameSession = createSessionCheck()
  const refreshToken = await secureStore.get(STORAGE_KEY)
  if (!refreshToken || isSignedIn()) return
  const { tokens, refused } = await sendRefreshRequest(refreshToken, deviceId)
  if (!isSameSession()) return
  if (tokens) {
    await secureStore.set(STORAGE_KEY, tokens.refresh_token)
    await unregisterDevice(tokens.access_token)
  }
  // A refused refresh token will never work again, so there is no point in another attempt.
  if (tokens || refused) await forgetSignedOutToken()
}
