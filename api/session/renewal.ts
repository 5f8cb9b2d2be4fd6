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

/** A browser tab that renewed the session before us has stored its tokens by then. */
const OTHER_TAB_MS = 500

let renewal: { refreshToken: string; pending: Promise<Renewal> } | undefined
let latestRefreshToken: string | undefined

/** Renews the session when the service refuses a call for its token, and sends the call again. */
export function setRefreshTokenInterceptor(refreshToken: string, deviceId: string) {
  latestRefreshToken = refreshToken
  const stillLasts = watchSession()
  handleRefusals(async (failure, refused, sentBy) => {
    if (!stillLasts() || !isOurs(refused)) throw failure
    if (failure.status !== 401) throw sessionExpired(failure)
    // Renewed while the call was on its way: once more would end the token that others are using.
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
 * Another browser tab has signed someone in or out: who is stored now is here too, and of the player
 * before nothing stays.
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

/** One refresh per token value: whoever asks meanwhile gets the same answer. */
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

/** The call alone: whose session it renews is up to the caller. */
export async function askForTokens(refreshToken: string, deviceId: string): Promise<Renewal> {
  try {
    // Past the refusal handler, which would wait for this very call.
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
    // A page comes from a hotel's network, say: only the service ends a session.
    const isOurs = typeof response?.data !== 'string'
    const refused = isOurs && status >= 400 && status < 500 && status !== 429
    if (refused) await pause(OTHER_TAB_MS)
    return { refused }
  }
}

/** Takes new tokens into use, unless the player signed out or someone else signed in meanwhile. */
export async function renewSession(
  refreshToken: string,
  deviceId: string,
  /** One that is already on its way. */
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
      // Another tab's player stays signed in there.
      if (isStillKept) await removeTokens()
      tellSessionEnd(isStillKept ? 'ran out' : 'signed out')
    }
  }
  throw new ApiError('Unable to authenticate request')
}

/** Browser tabs share one session: when another tab renewed it first, ours goes on from there. */
async function renewAfterOtherTab(refreshToken: string, deviceId: string, first: Renewal) {
  const stored = await storedRefreshToken()
  if (!stored || stored === refreshToken || !(await isKeptPlayerStored())) return first
  return renewTokens(stored, deviceId)
}

/** What a 403 means that gives no reason of its own. */
function sessionExpired(failure: unknown): unknown {
  const isBare = failure instanceof ApiError && failure.status === 403 && !messageOf(failure)
  if (!isBare) return failure
  return new ApiError('Authenication session has expired.')
}

/** Only calls to our services that carry the session's own token: a 401 elsewhere means no token. */
function isOurs({ url, headers = {} }: HttpRequest): boolean {
  if ('Authorization' in headers) return false
  return Object.values(getEndpoints()).some(
    base => typeof base === 'string' && url.startsWith(`${base}/`),
  )
}
