import { pause } from '@quorvex/platform/pause'
import { getEndpoints } from '../transport/environment'
import { messageOf } from '../transport/failures'
import {
  ApiError,
  type HttpRequest,
  handleRefusals,
  sharedHeaders,
  transmit,
} from '../transport/http'
import { isSignedIn, setBearerToken } from './headers'
import { beginNextSession, tellSessionEnd, tellSignInElsewhere, watchSession } from './lifetime'
import {
  cacheTokens,
  isKeptPlayerStored,
  removeTokens,
  setKeptPlayer,
  storedPlayer,
  storedRefreshToken,
  type TokenBundle,
} from './storedTokens'

type Renewal = { tokens?: TokenBundle; refused?: boolean }

/**
 * How long to wait after a refusal. Another browser tab may have used the same refresh token just before, and
 * stores its new tokens within this time.
 */
const OTHER_TAB_MS = 500

let renewal: { refreshToken: string; pending: Promise<Renewal> } | undefined
let latestRefreshToken: string | undefined

/** When a request fails with status 401, refreshes the tokens and retries the request. */
export function setRefreshTokenInterceptor(refreshToken: string, deviceId: string) {
  latestRefreshToken = refreshToken
  const stillLasts = watchSession()
  handleRefusals(async (failure, refused, sentBy) => {
    if (!stillLasts() || !isOurs(refused)) throw failure
    if (failure.status !== 401) throw sessionExpired(failure)
    // If the request carried an older token, another request has already refreshed the tokens. A second
    // refresh would invalidate the new ones.
    if (sentBy === sharedHeaders.Authorization) {
      await renewSession(latestRefreshToken ?? refreshToken, deviceId)
    }
    return transmit(refused).catch(again => {
      throw sessionExpired(again)
    })
  })
}

export function forgetSession() {
  beginNextSession()
  setBearerToken()
  handleRefusals(undefined)
  latestRefreshToken = undefined
}

/**
 * Called when a player has signed in or out in another browser tab. Ends this tab's session unless its player
 * is still the stored one, and reports the newly signed-in player, if any.
 */
export async function followOtherTab() {
  const stillLasts = watchSession()
  const stored = await storedPlayer()
  const wasSignedIn = isSignedIn()
  if ((wasSignedIn && (await isKeptPlayerStored())) || !stillLasts()) return
  if (wasSignedIn) {
    forgetSession()
    tellSessionEnd('signed out')
  }
  if (stored) tellSignInElsewhere()
}

/** Concurrent calls with the same refresh token share one request. */
export function renewTokens(refreshToken: string, deviceId: string): Promise<Renewal> {
  if (renewal?.refreshToken === refreshToken) return renewal.pending
  const current = { refreshToken, pending: requestTokens(refreshToken, deviceId) }
  renewal = current
  void current.pending.then(() => {
    if (renewal === current) renewal = undefined
  })
  return current.pending
}

async function requestTokens(refreshToken: string, deviceId: string): Promise<Renewal> {
  const stillLasts = watchSession()
  const renewed = await askForTokens(refreshToken, deviceId)
  if (renewed.tokens && stillLasts()) latestRefreshToken = renewed.tokens.refresh_token
  return renewed
}

/** Requests new tokens, without changing the current session. */
export async function askForTokens(refreshToken: string, deviceId: string): Promise<Renewal> {
  try {
    // Not `request`: its refusal handler would wait for this same request.
    const answer = await transmit({
      method: 'POST',
      url: `${getEndpoints().AUTH_SVC_API}/v1/players/tokens/token/refresh`,
      body: { refresh_token: refreshToken, device_id: deviceId },
    })
    const tokens = answer.data as Partial<TokenBundle> | undefined
    if (!tokens?.access_token) return { refused: false }
    return {
      tokens: { ...tokens, refresh_token: tokens.refresh_token || refreshToken } as TokenBundle,
    }
  } catch (error) {
    const { status = 0, response } = error instanceof ApiError ? error : {}
    // An HTML page comes from a gateway or a captive portal. Only the service's own JSON response can end the
    // session.
    const isOurs = typeof response?.data !== 'string'
    const refused = isOurs && status >= 400 && status < 500 && status !== 429
    if (refused) await pause(OTHER_TAB_MS)
    return { refused }
  }
}

/** Refreshes the tokens and uses the new ones, unless somebody has signed in or out in the meantime. */
export async function renewSession(
  refreshToken: string,
  deviceId: string,
  /** A token refresh that is already in flight. */
  renewing?: Promise<Renewal>,
): Promise<void> {
  const stillLasts = watchSession()
  const first = await (renewing ?? renewTokens(refreshToken, deviceId))
  const renewed = first.tokens ? first : await renewAfterOtherTab(refreshToken, deviceId, first)
  const isStillKept = await isKeptPlayerStored()
  if (stillLasts()) {
    if (renewed.tokens && isStillKept) {
      const { access_token, player_id, refresh_token, expire_datetime } = renewed.tokens
      setBearerToken(access_token)
      await cacheTokens(access_token, player_id, refresh_token, expire_datetime)
      if (player_id && stillLasts()) setKeptPlayer(player_id)
      if (stillLasts()) return
    } else if (!isStillKept || renewed.refused) {
      forgetSession()
      // Leave the stored tokens alone if another tab has signed somebody else in.
      if (isStillKept) await removeTokens()
      tellSessionEnd(isStillKept ? 'ran out' : 'signed out')
    }
  }
  throw new ApiError('Unable to authenticate request')
}

/**
 * Retries with the refresh token in storage, if it is a newer one. Browser tabs share the session, so another
 * tab may have refreshed the tokens first.
 */
async function renewAfterOtherTab(refreshToken: string, deviceId: string, first: Renewal) {
  const stored = await storedRefreshToken()
  if (!stored || stored === refreshToken || !(await isKeptPlayerStored())) return first
  return renewTokens(stored, deviceId)
}

/** Replaces a 403 without a message by an error that says that the session has expired. */
function sessionExpired(failure: unknown): unknown {
  const isBare = failure instanceof ApiError && failure.status === 403 && !messageOf(failure)
  if (!isBare) return failure
  return new ApiError('Authenication session has expired.')
}

/**
 * Whether the request went to one of our services with the session's own token. For other requests a 401 says
 * nothing about the session.
 */
function isOurs({ url, headers = {} }: HttpRequest): boolean {
  if ('Authorization' in headers) return false
  return Object.values(getEndpoints()).some(
    base => typeof base === 'string' && url.startsWith(`${base}/`),
  )
}
