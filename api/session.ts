import { randomId } from '@quorvex/platform/randomId'
import { secureStore } from '@quorvex/platform/secureStore'
import { storage } from '@quorvex/platform/storage'
import {
  ENVIRONMENT_ENDPOINTS,
  type EnvironmentEndpoints,
  type EnvironmentName,
} from './environment'
import {
  ApiError,
  type HttpRequest,
  handleRefusals,
  request,
  sharedHeaders,
  transmit,
} from './http'
import { path } from './path'

export type TokenBundle = {
  access_token: string
  refresh_token: string
  expire_datetime: string
  player_id: string
}

export type SessionStart = {
  authenticated: boolean
  distinct_id: string
  session_id: string
  player_id?: string
  access_token?: string
  refresh_token?: string
  expire_datetime?: string
  /** Signed out only because the service could not be reached: worth another start later. */
  unreachable?: boolean
}

export type AuthResult = { result: 'success' | 'fail'; message?: string }

type SignIn = Partial<TokenBundle> & { distinct_id?: string }

type TokenListener = (accessToken: string | undefined) => void

type Renewal = { tokens?: TokenBundle; refused?: boolean }

/** A browser tab that renewed the session before us has stored its tokens by then. */
const OTHER_TAB_MS = 500

let liveRow: EnvironmentEndpoints | undefined
let installId: Promise<string> | undefined
let renewal: { refreshToken: string; pending: Promise<Renewal> } | undefined
let latestRefreshToken: string | undefined
/** Whose tokens this program keeps on the device. */
let keptPlayer: string | undefined

const tokenListeners = new Set<TokenListener>()
const endListeners = new Set<() => void>()

/**
 * Rises with every sign-in and sign-out. A token refresh begun under an older count belongs to a
 * session that is gone: it may not sign its player back in.
 */
let sessionCount = 0

/** Token writes wait for each other, so a sign-out never ends between two of them. */
let tokenWrites: Promise<unknown> = Promise.resolve()

function inTurn<Result>(write: () => Promise<Result>): Promise<Result> {
  const turn = tokenWrites.then(write)
  tokenWrites = turn.catch(() => undefined)
  return turn
}

/** The session: which services, which headers, whose tokens. */
export const APIOverrides = {
  async start(env: EnvironmentName, no_cache = false): Promise<SessionStart> {
    APIOverrides.setEnvironment(env)
    APIOverrides.setAPIKey()
    const distinct_id = await APIOverrides.getDistinctID()
    APIOverrides.setDistinctToken(distinct_id)
    const session_id = randomId()
    APIOverrides.setSessionToken(session_id)

    const signedOut = { authenticated: false, distinct_id, session_id }
    if (no_cache) return signedOut
    return { ...signedOut, ...(await restoreSession(distinct_id)) }
  },

  async authenticateApp(signIn: SignIn, { cache = false } = {}): Promise<AuthResult> {
    const { access_token, refresh_token, player_id, expire_datetime, distinct_id = '' } = signIn
    if (!access_token || !refresh_token || !player_id) return { result: 'fail' }
    sessionCount += 1
    keptPlayer = cache ? player_id : undefined
    APIOverrides.setBearerToken(access_token)
    APIOverrides.setRefreshTokenInterceptor(refresh_token, distinct_id)
    if (cache) {
      await APIOverrides.cacheTokens(access_token, player_id, refresh_token, expire_datetime)
    }
    return { result: 'success' }
  },

  async logoutApp(): Promise<AuthResult> {
    forgetSession()
    await APIOverrides.clearTokens()
    return { result: 'success' }
  },

  setEnvironment(env: EnvironmentName) {
    liveRow = ENVIRONMENT_ENDPOINTS[env]
  },

  getEndpoints(): EnvironmentEndpoints {
    if (!liveRow) throw new Error('The session has not started in a known environment')
    return liveRow
  },

  cacheTokens(
    accessToken: string,
    playerId?: string,
    refreshToken?: string,
    expiry?: string,
  ): Promise<void> {
    return inTurn(async () => {
      await secureStore.set('access_token', accessToken)
      if (playerId) await secureStore.set('player_id', playerId)
      if (refreshToken) await secureStore.set('refresh_token', refreshToken)
      if (expiry) await secureStore.set('auth_expire_time', expiry)
    })
  },

  clearTokens(): Promise<void> {
    return removeTokens('access_token', 'refresh_token', 'player_id', 'auth_expire_time')
  },

  /** The install id: made once, kept for the life of the install. */
  getDistinctID(): Promise<string> {
    installId ??= findOrMakeInstallId().catch(error => {
      installId = undefined
      throw error
    })
    return installId
  },

  setBearerToken(accessToken?: string) {
    setHeader('Authorization', accessToken && `Bearer ${accessToken}`)
    for (const listener of tokenListeners) listener(accessToken)
  },

  /** Tells each new access token, also those renewed on a refused call. Returns the way to stop. */
  onBearerToken(listener: TokenListener): () => void {
    tokenListeners.add(listener)
    return () => tokenListeners.delete(listener)
  },

  /** Tells that the service ended the session: nobody is signed in any more. */
  onSessionEnd(listener: () => void): () => void {
    endListeners.add(listener)
    return () => endListeners.delete(listener)
  },

  setAPIKey() {
    setHeader('x-api-key', APIOverrides.getEndpoints().CLIENT_API_KEY)
  },
  setDistinctToken(distinctId?: string) {
    setHeader('distinctid', distinctId)
  },
  setSessionToken(sessionId?: string) {
    setHeader('sessionid', sessionId)
  },

  async getCompanyEmbedByIdentifier(identifier: string): Promise<unknown> {
    try {
      const segments = path`/v1/embeds/company/identifier/${identifier}`
      return await request({
        method: 'GET',
        url: APIOverrides.getEndpoints().AUTH_SVC_API + segments(),
        headers: { 'Cache-Control': 'no-store' },
      })
    } catch (error) {
      console.log('THERE WAS AN ERROR!!!')
      console.log(error instanceof Error ? error.message : 'Unknown error')
    }
  },

  async refreshToken(refreshToken: string, deviceId: string): Promise<TokenBundle | undefined> {
    return (await renewTokens(refreshToken, deviceId)).tokens
  },

  setRefreshTokenInterceptor(refreshToken: string, deviceId: string) {
    latestRefreshToken = refreshToken
    const count = sessionCount
    handleRefusals(async (failure, refused) => {
      if (count !== sessionCount || !isOurs(refused)) throw failure
      if (failure.status !== 401) throw sessionExpired(failure)
      await renewForRetry(latestRefreshToken ?? refreshToken, deviceId)
      return transmit(refused).catch(again => {
        throw sessionExpired(again)
      })
    })
  },
}

async function restoreSession(deviceId: string): Promise<Partial<SessionStart>> {
  const count = sessionCount
  const access_token = await secureStore.get('access_token')
  const refresh_token = access_token && (await secureStore.get('refresh_token'))
  const expire_datetime = refresh_token && (await secureStore.get('auth_expire_time'))
  if (!access_token || !refresh_token || !expire_datetime) return {}

  let tokens = { access_token, refresh_token, expire_datetime }
  // An unreadable expiry compares as false: the service decides then.
  if (Date.now() > new Date(expire_datetime).getTime()) {
    const renewed = await renewTokens(refresh_token, deviceId)
    // Someone signed in or out meanwhile, or another browser tab was first: what is stored decides.
    const stored = await secureStore.get('refresh_token')
    if (count !== sessionCount || stored !== refresh_token) return restoreSession(deviceId)
    if (!renewed.tokens) {
      if (!renewed.refused) return { unreachable: true }
      await removeTokens('access_token', 'refresh_token', 'auth_expire_time')
      tellEnd()
      return {}
    }
    const fresh = renewed.tokens
    tokens = {
      access_token: fresh.access_token,
      refresh_token: fresh.refresh_token,
      expire_datetime: fresh.expire_datetime,
    }
    await APIOverrides.cacheTokens(
      tokens.access_token,
      undefined,
      tokens.refresh_token,
      tokens.expire_datetime,
    )
  }
  const player_id = (await secureStore.get('player_id')) ?? undefined
  if (count !== sessionCount) return restoreSession(deviceId)

  keptPlayer = player_id
  APIOverrides.setBearerToken(tokens.access_token)
  APIOverrides.setRefreshTokenInterceptor(tokens.refresh_token, deviceId)
  return { authenticated: true, player_id, ...tokens }
}

/** One refresh per token value: whoever asks meanwhile gets the same answer. */
function renewTokens(refreshToken: string, deviceId: string): Promise<Renewal> {
  if (renewal?.refreshToken === refreshToken) return renewal.pending
  const current = { refreshToken, pending: requestTokens(refreshToken, deviceId) }
  renewal = current
  void current.pending.then(() => {
    if (renewal === current) renewal = undefined
  })
  return current.pending
}

async function requestTokens(refreshToken: string, deviceId: string): Promise<Renewal> {
  const count = sessionCount
  try {
    // Past the refusal handler, which would wait for this very call.
    const answer = await transmit({
      method: 'POST',
      url: `${APIOverrides.getEndpoints().AUTH_SVC_API}/v1/players/tokens/token/refresh`,
      body: { refresh_token: refreshToken, device_id: deviceId },
    })
    const tokens = answer.data as Partial<TokenBundle> | undefined
    if (!tokens?.access_token) return { refused: false }
    const kept = { ...tokens, refresh_token: tokens.refresh_token || refreshToken } as TokenBundle
    if (count === sessionCount) latestRefreshToken = kept.refresh_token
    return { tokens: kept }
  } catch (error) {
    const { status = 0, response } = error instanceof ApiError ? error : {}
    // A page comes from a hotel's network, say: only the service ends a session.
    const isOurs = typeof response?.data !== 'string'
    const refused = isOurs && status >= 400 && status < 500 && status !== 429
    if (refused) await new Promise(resolve => setTimeout(resolve, OTHER_TAB_MS))
    return { refused }
  }
}

/** Takes new tokens into use, unless the player signed out or someone else signed in meanwhile. */
async function renewForRetry(refreshToken: string, deviceId: string): Promise<void> {
  const count = sessionCount
  const first = await renewTokens(refreshToken, deviceId)
  const renewed = first.tokens ? first : await renewAfterOtherTab(refreshToken, deviceId, first)
  const isStillKept = await isKeptPlayerStored()
  if (count === sessionCount) {
    if (renewed.tokens && isStillKept) {
      const { access_token, player_id, refresh_token, expire_datetime } = renewed.tokens
      APIOverrides.setBearerToken(access_token)
      await APIOverrides.cacheTokens(access_token, player_id, refresh_token, expire_datetime)
      if (count === sessionCount) return
    } else if (!isStillKept || renewed.refused) {
      forgetSession()
      // Another tab's player stays signed in there.
      if (isStillKept) await APIOverrides.clearTokens()
      tellEnd()
    }
  }
  throw new ApiError('Unable to authenticate request')
}

/** Browser tabs share one session: when another tab renewed it first, ours goes on from there. */
async function renewAfterOtherTab(refreshToken: string, deviceId: string, first: Renewal) {
  const stored = await secureStore.get('refresh_token')
  if (!stored || stored === refreshToken || !(await isKeptPlayerStored())) return first
  return renewTokens(stored, deviceId)
}

/** Another tab may have signed the player out, or someone else in. */
async function isKeptPlayerStored(): Promise<boolean> {
  return ((await secureStore.get('player_id')) ?? undefined) === keptPlayer
}

function forgetSession() {
  sessionCount += 1
  APIOverrides.setBearerToken()
  handleRefusals(undefined)
  latestRefreshToken = undefined
}

function tellEnd() {
  for (const listener of endListeners) listener()
}

function sessionExpired(failure: unknown): unknown {
  if (!(failure instanceof ApiError) || failure.status !== 403) return failure
  return new ApiError('Authenication session has expired.', { status: 403 })
}

/** Only calls to our services that carry the session's own token: a 401 elsewhere means no token. */
function isOurs({ url, headers = {} }: HttpRequest): boolean {
  if ('Authorization' in headers) return false
  return Object.values(APIOverrides.getEndpoints()).some(
    base => typeof base === 'string' && url.startsWith(`${base}/`),
  )
}

async function findOrMakeInstallId(): Promise<string> {
  const stored = await storage.get('distinct_id')
  if (stored) return stored
  const made = randomId()
  // Nobody waits for the write: an id that could not be kept serves until the next start.
  void storage.set('distinct_id', made).catch(() => undefined)
  return made
}

function removeTokens(...keys: string[]): Promise<void> {
  return inTurn(async () => {
    for (const key of keys) await secureStore.remove(key)
  })
}

function setHeader(name: string, value: string | undefined) {
  if (value) sharedHeaders[name] = value
  else delete sharedHeaders[name]
}
