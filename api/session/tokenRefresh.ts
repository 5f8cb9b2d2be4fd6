import { pause } from '@quorvex/platform/pause'
import { getEndpoints } from '../transport/environment'
import { messageOf } from '../transport/errorHandlers'
import {
  ApiError,
  type HttpRequest,
  sendRequest,
  setRefusalHandler,
  sharedHeaders,
} from '../transport/http'
import { isSignedIn, setBearerToken } from './headers'
import {
  createSessionCheck,
  markSessionChange,
  notifySessionEnd,
  notifySignInElsewhere,
} from './sessionEvents'
import {
  cacheTokens,
  isTabPlayerStored,
  removeTokens,
  setTabPlayer,
  storedPlayerId,
  storedRefreshToken,
  type TokenBundle,
} from './storedTokens'

type RefreshResult = { tokens?: TokenBundle; refused?: boolean }

/**
 * How long to wait after a refusal. Another browser tab may have used the same refresh token just before, and
 * stores its new tokens within this time.
 */
const OTHER_TAB_MS = 500

let refreshInFlight: { refreshToken: string; pending: Promise<RefreshResult> } | undefined
let latestRefreshToken: string | undefined

/** When a request fails with status 401, refreshes the tokens and retries the request. */
export function setRefreshTokenInterceptor(refreshToken: string, deviceId: string) {
  latestRefreshToken = refreshToken
  const isSameSession = createSessionCheck()
  setRefusalHandler(async (failure, request, sentAuthorization) => {
    if (!isSameSession() || !hasSessionToken(request)) throw failure
    if (failure.status !== 401) throw withExpiredMessage(failure)
    // If the request carried an older token, another request has already refreshed the tokens. A second
    // refresh would invalidate the new ones.
    if (sentAuthorization === sharedHeaders.Authorization) {
      await refreshSession(latestRefreshToken ?? refreshToken, deviceId)
    }
    return sendRequest(request).catch(retryFailure => {
      throw withExpiredMessage(retryFailure)
    })
  })
}

export function forgetSession() {
  markSessionChange()
  setBearerToken()
  setRefusalHandler(undefined)
  latestRefreshToken = undefined
}

/**
 * Called when a player has signed in or out in another browser tab. Ends this tab's session unless its player
 * is still the stored one, and reports the newly signed-in player, if any.
 */
export async function followOtherTab() {
  const isSameSession = createSessionCheck()
  const stored = await storedPlayerId()
  const wasSignedIn = isSignedIn()
  if ((wasSignedIn && (await isTabPlayerStored())) || !isSameSession()) return
  if (wasSignedIn) {
    forgetSession()
    notifySessionEnd('signed out')
  }
  if (stored) notifySignInElsewhere()
}

/** Concurrent calls with the same refresh token share one request. */
export function refreshTokens(refreshToken: string, deviceId: string): Promise<RefreshResult> {
  if (refreshInFlight?.refreshToken === refreshToken) return refreshInFlight.pending
  const current = { refreshToken, pending: refreshLatestTokens(refreshToken, deviceId) }
  refreshInFlight = current
  void current.pending.then(() => {
    if (refreshInFlight === current) refreshInFlight = undefined
  })
  return current.pending
}

async function refreshLatestTokens(refreshToken: string, deviceId: string): Promise<RefreshResult> {
  const isSameSession = createSessionCheck()
  const refreshed = await sendRefreshRequest(refreshToken, deviceId)
  if (refreshed.tokens && isSameSession()) latestRefreshToken = refreshed.tokens.refresh_token
  return refreshed
}

/** Requests new tokens, without changing the current session. */
export async function sendRefreshRequest(
  refreshToken: string,
  deviceId: string,
): Promise<RefreshResult> {
  try {
    // Not `request`: after a 401, that waits for the token refresh, which is this very request.
    const response = await sendRequest({
      method: 'POST',
      url: `${getEndpoints().AUTH_SVC_API}/v1/players/tokens/token/refresh`,
      body: { refresh_token: refreshToken, device_id: deviceId },
    })
    const tokens = response.data as Partial<TokenBundle> | undefined
    if (!tokens?.access_token) return { refused: false }
    return {
      tokens: { ...tokens, refresh_token: tokens.refresh_token || refreshToken } as TokenBundle,
    }
  } catch (error) {
    const { status = 0, response } = error instanceof ApiError ? error : {}
    // An HTML page comes from a gateway or a captive portal. Only the service's own JSON response can end the
    // session.
    const isServiceResponse = typeof response?.data !== 'string'
    const refused = isServiceResponse && status >= 400 && status < 500 && status !== 429
    if (refused) await pause(OTHER_TAB_MS)
    return { refused }
  }
}

/** Refreshes the tokens and uses the new ones, unless somebody has signed in or out in the meantime. */
export async function refreshSession(
  refreshToken: string,
  deviceId: string,
  /** A token refresh that is already in flight. */
  pendingRefresh?: Promise<RefreshResult>,
): Promise<void> {
  const isSameSession = createSessionCheck()
  const first = await (pendingRefresh ?? refreshTokens(refreshToken, deviceId))
  const refreshed = first.tokens
    ? first
    : await refreshWithStoredToken(refreshToken, deviceId, first)
  const isPlayerStored = await isTabPlayerStored()
  if (isSameSession()) {
    if (refreshed.tokens && isPlayerStored) {
      const { access_token, player_id, refresh_token, expire_datetime } = refreshed.tokens
      setBearerToken(access_token)
      await cacheTokens(access_token, player_id, refresh_token, expire_datetime)
      if (player_id && isSameSession()) setTabPlayer(player_id)
      if (isSameSession()) return
    } else if (!isPlayerStored || refreshed.refused) {
      forgetSession()
      // Leave the stored tokens alone if another tab has signed somebody else in.
      if (isPlayerStored) await removeTokens()
      notifySessionEnd(isPlayerStored ? 'ran out' : 'signed out')
    }
  }
  throw new ApiError('Unable to authenticate request')
}

/**
 * Retries with the refresh token in storage, if it is a newer one. Browser tabs share the session, so another
 * tab may have refreshed the tokens first.
 */
async function refreshWithStoredToken(
  refreshToken: string,
  deviceId: string,
  first: RefreshResult,
) {
  const stored = await storedRefreshToken()
  if (!stored || stored === refreshToken || !(await isTabPlayerStored())) return first
  return refreshTokens(stored, deviceId)
}

/** Replaces a 403 without a message by an error that says that the session has expired. */
function withExpiredMessage(failure: unknown): unknown {
  const hasNoMessage = failure instanceof ApiError && failure.status === 403 && !messageOf(failure)
  if (!hasNoMessage) return failure
  return new ApiError('Authenication session has expired.')
}

/**
 * Whether the request went to one of our services with the session's own token. For other requests a 401 says
 * nothing about the session.
 */
function hasSessionToken({ url, headers = {} }: HttpRequest): boolean {
  if ('Authorization' in headers) return false
  return Object.values(getEndpoints()).some(
    base => typeof base === 'string' && url.startsWith(`${base}/`),
  )
}
