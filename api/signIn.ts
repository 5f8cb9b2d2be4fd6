/*
 * Sends the sign-in, reset, code check, short-token and location requests to the service behind
 * AUTH_SVC_API. Rejections go through a handler from `refusalBody` or `fallback`, so callers
 * mostly read the outcome from the returned value. The check, reset and password calls also unwrap
 * the reply and build a "fail" result if the expected part is missing. A strategy sign-in takes
 * two steps: starting it yields two ids, and the code check must send both back. Tokens are only
 * returned here; storing them is up to the caller.
 */
import type { AuthResult, TokenBundle } from './session'
import { getEndpoints } from './transport/environment'
import { fallback, refusalBody } from './transport/errorHandlers'
import { path } from './transport/path'
import { service } from './transport/service'
import type { Id, JsonObject } from './transport/wire'
import type { PlayerAttribute } from './validators'

const auth = service('AUTH_SVC_API')

/** The response to a sign-in. If the sign-in was refused, `message` says why. */
export type SignInResponse = Partial<AuthResult & TokenBundle>

/**
 * The two parts are joined with a colon. Basic authentication splits at the first one, so a
 * password may contain colons but `value` may not.
 */
export type Credentials = { value: string; password: string }

/** The request that starts a sign-in strategy, such as a code sent to a phone. */
export type StrategyStartRequest = {
  auth_execution_request: {
    auth_strategy_id: string
    device_id: string
    source: string
    referral_code?: string
    attributes: (PlayerAttribute & { is_valid: boolean })[]
  }
}

/**
 * Both ids are optional here but required in `CodeCheck`, so check that they are present before
 * verifying a code.
 */
export type StrategyStartResponse = Partial<AuthResult> & {
  verification_session_id?: string
  auth_strategy_identifier_id?: string
  new_player?: boolean
}

export type CodeCheck = {
  auth_strategy_identifier_id: string
  verification_session_id: string
  token: string
  device_id: string
}

/** Whether the player may trade for real money at a position. */
export type GeoVerdict = {
  allowed?: boolean
  state_name?: string
  state_code?: string
  /** The explanation for the player. */
  reason?: string
  message?: string
  decision?: string
  legal_ind?: boolean
}

/**
 * Denies by default: `allowed` and `legal_ind` are both false, so a failed lookup can't read as
 * permission to trade.
 */
const UNRESOLVED: GeoVerdict = {
  message: 'Unable to verify location',
  decision: 'unresolved',
  allowed: false,
  legal_ind: false,
  reason: 'We could not verify your location. Please check your connection and try again.',
}

export function authCheck(request: JsonObject): Promise<SignInResponse> {
  // The `catch` comes before the `then`, so a refusal's body is unwrapped in the same way as a
  // normal reply. In the opposite order it would reach the caller still wrapped.
  return auth
    .postAs<WrappedResponse>('/v1/authenticate/check', request)
    .catch(refusalBody<WrappedResponse>)
    .then(response => response.auth_response ?? refusedSignIn(response, 'Unable to check that'))
}

export function authForgot(request: JsonObject): Promise<SignInResponse> {
  return auth
    .postAs<WrappedResponse>('/v1/authenticate/forgot', request)
    .catch(refusalBody<WrappedResponse>)
    .then(response => response.auth_response ?? refusedSignIn(response, 'Unable to start a reset'))
}

/**
 * Being `async` matters: `latin1Base64` can throw before a request exists, and this turns the
 * throw into a rejected promise. That error doesn't pass through `refusalBody`.
 */
export async function authLogin(
  request: { attribute: string },
  { value, password }: Credentials,
): Promise<SignInResponse> {
  // For "ann" and "pw" this gives "Basic YW5uOnB3". The token refresh skips requests with their
  // own Authorization header, so a 401 for a wrong password isn't taken for an expired session.
  const headers = { Authorization: `Basic ${latin1Base64(`${value}:${password}`)}` }
  return auth
    .postAs<WrappedResponse>('/v1/authenticate/login', request, { headers })
    .catch(refusalBody<WrappedResponse>)
    .then(response => response.login_response ?? refusedSignIn(response, 'Unable to sign in'))
}

export function getAuthStrategy(id: Id) {
  return auth.get(path`/v1/authenticate/strategy/id/${id}`).catch(refusalBody)
}

export function executeAuthStrategy(request: StrategyStartRequest) {
  return auth
    .postAs<StrategyStartResponse>('/v1/authenticate/strategy/try', request)
    .catch(refusalBody<StrategyStartResponse>)
}

export function verifyAuthStrategy(request: CodeCheck) {
  // This reply isn't wrapped, so it needs no unwrapping as in `authCheck`.
  return auth
    .postAs<SignInResponse>('/v1/authenticate/strategy/identifier/verify', request)
    .catch(refusalBody<SignInResponse>)
}

export function authenticatePlayer(request: JsonObject) {
  return auth.post('/v1/players/player/authenticate', request).catch(refusalBody)
}

export function authenticatePhone(request: JsonObject) {
  return auth.post('/v1/players/player/phone/authenticate', request).catch(refusalBody)
}

export function verifyPhone(request: JsonObject) {
  return auth.post('/v1/players/player/phone/verify', request).catch(refusalBody)
}

export function getShortToken() {
  return auth.get('/v1/players/tokens/short').catch(refusalBody)
}

export function resolveGeoLocation(latitude: number, longitude: number): Promise<GeoVerdict> {
  return auth
    .postAs<GeoVerdict>('/v1/geo/resolve', { latitude, longitude })
    .catch(fallback(UNRESOLVED))
}

export function getLegalStates(): Promise<{ states?: unknown[] }> {
  return auth.getAs<{ states?: unknown[] }>('/v1/geo/legal-states').catch(fallback({ states: [] }))
}

/** Returns the credentials for Basic authentication in UTF-8, without the prefix "Basic". */
export function createBasicAuthHeader(value: string, password: string): string {
  // `btoa` accepts only characters up to U+00FF, so each UTF-8 byte becomes one character first.
  // "é" becomes the two bytes C3 A9 here but the single byte E9 in `latin1Base64`, so the two
  // results are interchangeable only for ASCII.
  return btoa(String.fromCharCode(...new TextEncoder().encode(`${value}:${password}`)))
}

export function getCurrentAuthBaseURL(): string {
  return getEndpoints().AUTH_SVC_API
}

/**
 * Check and reset replies use `auth_response`, the password sign-in uses `login_response`.
 * `message` matters only when that part is missing.
 */
type WrappedResponse = {
  auth_response?: SignInResponse
  login_response?: SignInResponse
  message?: string
}

function refusedSignIn(response: WrappedResponse, text: string): SignInResponse {
  // `||` rather than `??`, so that an empty message is replaced by `text` as well.
  return { result: 'fail', message: response.message || text }
}

/** Encodes the credentials with one byte per character, as the password sign-in expects them. */
function latin1Base64(text: string): string {
  try {
    // Throws for characters above U+00FF: "é" passes, "€" doesn't. The browser's own error would
    // mean nothing to a player, hence the replacement below.
    return btoa(text)
  } catch {
    throw new Error('That username or password has characters we can’t accept.')
  }
}
