import { setBearerToken } from './headers'
import { createSessionCheck, notifySessionEnd } from './sessionEvents'
import {
  cacheTokens,
  removeTokens,
  setTabPlayer,
  storedPlayerId,
  storedRefreshToken,
  storedTokens,
  type TokenBundle,
} from './storedTokens'
import { refreshSession, refreshTokens, setRefreshTokenInterceptor } from './tokenRefresh'

export type RestoredSession = Partial<TokenBundle> & { authenticated?: boolean }

/**
 * How long the start of the app waits for a token refresh. After that, the refresh continues in the
 * background.
 */
const MAX_WAIT_MS = 2_000

/** Restores the session whose tokens are stored on the device, and refreshes them if they have expired. */
export async function restoreSession(deviceId: string): Promise<RestoredSession> {
  const isSameSession = createSessionCheck()
  const tokens = await storedTokens()
  if (!tokens) return {}
  const player_id = await storedPlayerId()
  if (!isSameSession()) return restoreSession(deviceId)

  const resumeWith = (current: typeof tokens): RestoredSession => {
    setTabPlayer(player_id)
    setBearerToken(current.access_token)
    setRefreshTokenInterceptor(current.refresh_token, deviceId)
    return { authenticated: true, player_id, ...current }
  }
  // An invalid date compares as false. Then the service decides whether the token is still valid.
  const isExpired = Date.now() > new Date(tokens.expire_datetime).getTime()
  if (!isExpired) return resumeWith(tokens)

  const pendingRefresh = refreshTokens(tokens.refresh_token, deviceId)
  const refreshed = await Promise.race([pendingRefresh, timeout()])
  if (refreshed === 'late') {
    if (!isSameSession()) return restoreSession(deviceId)
    const session = resumeWith(tokens)
    // Requests that fail with 401 in the meantime wait for this same refresh.
    refreshSession(tokens.refresh_token, deviceId, pendingRefresh).catch(() => undefined)
    return session
  }
  // If somebody has signed in or out, or another browser tab has refreshed the tokens first, start again with
  // the tokens that are stored now.
  const stored = await storedRefreshToken()
  if (!isSameSession() || stored !== tokens.refresh_token) return restoreSession(deviceId)
  if (refreshed.refused) {
    await removeTokens()
    notifySessionEnd('ran out')
    return {}
  }
  // Only a refusal ends the session. Without a response, the next request that fails with 401 tries to
  // refresh the tokens again.
  if (!refreshed.tokens) return resumeWith(tokens)

  const { access_token, refresh_token, expire_datetime } = refreshed.tokens
  await cacheTokens(access_token, undefined, refresh_token, expire_datetime)
  if (!isSameSession()) return restoreSession(deviceId)
  return resumeWith({ access_token, refresh_token, expire_datetime })
}

function timeout(): Promise<'late'> {
  return new Promise(resolve => setTimeout(resolve, MAX_WAIT_MS, 'late'))
}
