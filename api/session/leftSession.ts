import { secureStore } from '@quorvex/platform/secureStore'
import { isSignedIn } from './headers'
import { watchSession } from './lifetime'
import { askForTokens } from './renewal'
import { storedRefreshToken } from './storedTokens'

/**
 * The service lets go of a device only for the player who is signed in on it. Whoever signs out leaves their refresh
 * token for that, until the service has heard or somebody signs in.
 */
const LEFT = 'left_refresh_token'

export async function keepLeftSession(): Promise<void> {
  const token = await storedRefreshToken()
  if (token) await secureStore.set(LEFT, token)
}

export function forgetLeftSession(): Promise<void> {
  return secureStore.remove(LEFT)
}

/** Has the last player's goodbye said in their name, if it is still due and nobody else is here. */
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
  // Refused, that session has ended by itself.
  if (tokens || refused) await forgetLeftSession()
}
