/*
 * Joins the session modules into the one object through which callers start, change and end a
 * session. `start` chooses the environment, fills the shared headers and then tries to restore a
 * stored session; `authenticateApp` replaces the session with new tokens, and `logoutApp` drops
 * it. The object holds no state of its own: headers, tokens and listeners live in the imported
 * modules.
 */
import { otherTabs } from '@quorvex/platform/otherTabs'
import { randomId } from '@quorvex/platform/randomId'
import { type EnvironmentName, getEndpoints, setEnvironment } from '../transport/environment'
import { request } from '../transport/http'
import { path } from '../transport/path'
import {
  onBearerToken,
  setAPIKey,
  setBearerToken,
  setDistinctToken,
  setSessionToken,
} from './headers'
import { getDistinctID } from './installId'
import { type RestoredSession, restoreSession } from './restoreSession'
import { markSessionChange, onSessionEnd, onSignInElsewhere } from './sessionEvents'
import { forgetSignedOutToken, keepSignedOutToken, withSignedOutToken } from './signedOutToken'
import { cacheTokens, clearTokens, setTabPlayer, type TokenBundle } from './storedTokens'
import {
  followOtherTab,
  forgetSession,
  refreshTokens,
  setRefreshTokenInterceptor,
} from './tokenRefresh'

export type { TokenBundle }

export type SessionStart = RestoredSession & {
  authenticated: boolean
  distinct_id: string
  session_id: string
}

export type AuthResult = { result: 'success' | 'fail'; message?: string }

type SignIn = Partial<TokenBundle> & { distinct_id?: string }

/** The session of this client: the service URLs, the headers of each request and the player's tokens. */
export const APIOverrides = {
  setEnvironment,
  getEndpoints,
  setAPIKey,
  setDistinctToken,
  setSessionToken,
  setBearerToken,
  onBearerToken,
  onSessionEnd,
  onSignInElsewhere,
  getDistinctID,
  cacheTokens,
  clearTokens,
  setRefreshTokenInterceptor,
  keepSignedOutToken,
  forgetSignedOutToken,
  withSignedOutToken,

  async start(env: EnvironmentName, no_cache = false): Promise<SessionStart> {
    // The environment must come first, because `setAPIKey` reads its key from the endpoints chosen
    // here.
    setEnvironment(env)
    setAPIKey()
    otherTabs.onSessionChange(() => void followOtherTab())
    const distinct_id = await getDistinctID()
    setDistinctToken(distinct_id)
    const session_id = randomId()
    setSessionToken(session_id)

    const signedOut = { authenticated: false, distinct_id, session_id }
    // With `no_cache`, stored tokens are neither read nor removed; the headers set above stay in
    // use.
    if (no_cache) return signedOut
    // The restored fields are spread last, so they override `authenticated: false`; an empty
    // result leaves the signed-out answer.
    return { ...signedOut, ...(await restoreSession(distinct_id)) }
  },

  async authenticateApp(signIn: SignIn, { cache = false } = {}): Promise<AuthResult> {
    const { access_token, refresh_token, player_id, expire_datetime, distinct_id = '' } = signIn
    // Returns before anything changes, so a session already running goes on. An empty string
    // counts as missing.
    if (!access_token || !refresh_token || !player_id) return { result: 'fail' }
    // Comes before the new tokens are put in place, so that work begun under the earlier session
    // can be told apart from this one.
    markSessionChange()
    setTabPlayer(cache ? player_id : undefined)
    setBearerToken(access_token)
    setRefreshTokenInterceptor(refresh_token, distinct_id)
    if (cache) {
      await forgetSignedOutToken()
      await cacheTokens(access_token, player_id, refresh_token, expire_datetime)
      // Sent only after the writes have finished, so that a tab that reacts by reading storage
      // finds the new tokens.
      otherTabs.postSessionChange()
    }
    return { result: 'success' }
  },

  async logoutApp(): Promise<AuthResult> {
    // Runs before the wait for storage, so a failed `clearTokens` rejects with the session already
    // dropped in memory.
    forgetSession()
    await clearTokens()
    return { result: 'success' }
  },

  async getCompanyEmbedByIdentifier(identifier: string): Promise<unknown> {
    try {
      const segments = path`/v1/embeds/company/identifier/${identifier}`
      // The `await` keeps a rejected request inside this `try`. The failure is then logged and the
      // caller gets undefined.
      return await request({
        method: 'GET',
        url: getEndpoints().AUTH_SVC_API + segments(),
        headers: { 'Cache-Control': 'no-store' },
      })
    } catch (error) {
      console.log('THERE WAS AN ERROR!!!')
      console.log(error instanceof Error ? error.message : 'Unknown error')
    }
  },

  // Undefined says that no tokens came, but not why. The method itself puts nothing into the
  // headers.
  async refreshToken(refreshToken: string, deviceId: string): Promise<TokenBundle | undefined> {
    return (await refreshTokens(refreshToken, deviceId)).tokens
  },
}
