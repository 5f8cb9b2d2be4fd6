import { setBearerToken } from './headers'
import { tellSessionEnd, watchSession } from './lifetime'
import { renewSession, renewTokens, setRefreshTokenInterceptor } from './renewal'
import {
  cacheTokens,
  removeTokens,
  setKeptPlayer,
  storedPlayer,
  storedRefreshToken,
  storedTokens,
  type TokenBundle,
} from './storedTokens'

export type RestoredSession = Partial<TokenBundle> & { authenticated?: boolean }

/**
 * How long the start of the app waits for a token refresh. After that, the refresh continues in the
 * background.
 */
const LONGEST_WAIT_MS = 2_000

/** Restores the session whose tokens are stored on the device, and refreshes them if they have expired. */
export async function restoreSession(deviceId: string): Promise<RestoredSession> {
  const stillLasts = watchSession()
  const tokens = await storedTokens()
  if (!tokens) return {}
  const player_id = await storedPlayer()
  if (!stillLasts()) return restoreSession(deviceId)

  const goOnWith = (current: typeof tokens): RestoredSession => {
    setKeptPlayer(player_id)
    setBearerToken(current.access_token)
    setRefreshTokenInterceptor(current.refresh_token, deviceId)
    return { authenticated: true, player_id, ...current }
  }
  // An invalid date compares as false. Then the service decides whether the token is still valid.
  const isExpired = Date.now() > new Date(tokens.expire_datetime).getTime()
  if (!isExpired) return goOnWith(tokens)

  const renewing = renewTokens(tokens.refresh_token, deviceId)
  const renewed = await Promise.race([renewing, patience()])
  if (renewed === 'late') {
    if (!stillLasts()) return restoreSession(deviceId)
    const session = goOnWith(tokens)
    // Requests that fail with 401 in the meantime wait for this same refresh.
    renewSession(tokens.refresh_token, deviceId, renewing).catch(() => undefined)
    return session
  }
  // If somebody has signed in or out, or another browser tab has refreshed the tokens first, start again with
  // the tokens that are stored now.
  const stored = await storedRefreshToken()
  if (!stillLasts() || stored !== tokens.refresh_token) return restoreSession(deviceId)
  if (renewed.refused) {
    await removeTokens()
    tellSessionEnd('ran out')
    return {}
  }
  // Only a refusal ends the session. Without a response, the next request that fails with 401 tries to
  // refresh the tokens again.
  if (!renewed.tokens) return goOnWith(tokens)

  const { access_token, refresh_token, expire_datetime } = renewed.tokens
  await cacheTokens(access_token, undefined, refresh_token, expire_datetime)
  if (!stillLasts()) return restoreSession(deviceId)
  return goOnWith({ access_token, refresh_token, expire_datetime })
}

function patience(): Promise<'late'> {
  return new Promise(resolve => setTimeout(resolve, LONGEST_WAIT_MS, 'late'))
}
