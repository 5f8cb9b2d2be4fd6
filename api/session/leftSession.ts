import { secureStore } from '@quorvex/platform/secureStore'
import { isSignedIn } from './headers'
import { watchSession } from './lifetime'
import { askForTokens } from './renewal'
import { storedRefreshToken } from './storedTokens'

/**
 * Storage key for the refresh token of a player who has signed out. The service unregisters a device from
 * push notifications only on behalf of its player. So the token stays until that request has succeeded, or
 * until somebody signs in.
 */
const LEFT = 'left_refresh_token'

export async function keepLeftSession(): Promise<void> {
  const token = await storedRefreshToken()
  if (token) await secureStore.set(LEFT, token)
}

export function forgetLeftSession(): Promise<void> {
  return secureStore.remove(LEFT)
}

/**
 * If a signed-out player's device still has to be unregistered and nobody is signed in, calls `sayGoodbye`
 * with a new access token of that player.
 */
export async function finishLeftSession(
  deviceId: string,
  sayGoodbye: (accessToken: string) => Promise<unknown>,
): Promise<void> {
  const stillLasts = watchSession()
  const left = await secureStore.get(LEFT)
  if (!left || isSignedIn()) return
  const { tokens, refused } = await askForTokens(left, deviceId)
  if (!stillLasts()) return
  if (tokens) {
    await secureStore.set(LEFT, tokens.refresh_token)
    await sayGoodbye(tokens.access_token)
  }
  // A refused refresh token will never work again, so there is no point in another attempt.
  if (tokens || refused) await forgetLeftSession()
}
