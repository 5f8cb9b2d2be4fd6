import type { AuthResult, TokenBundle } from './session'
import { getEndpoints } from './transport/environment'
import { failureBody, fallback } from './transport/failures'
import { path } from './transport/path'
import { service } from './transport/service'
import type { Details, Id } from './transport/wire'
import type { PlayerAttribute } from './validators'

const auth = service('AUTH_SVC_API')

/** The response to a sign-in. If the sign-in was refused, `message` says why. */
export type SignInAnswer = Partial<AuthResult & TokenBundle>

export type Credentials = { value: string; password: string }

/** The request that starts a sign-in strategy, such as a code sent to a phone. */
export type StrategyStart = {
  auth_execution_request: {
    auth_strategy_id: string
    device_id: string
    source: string
    referral_code?: string
    attributes: (PlayerAttribute & { is_valid: boolean })[]
  }
}

export type StrategyStartAnswer = Partial<AuthResult> & {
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

const UNRESOLVED: GeoVerdict = {
  message: 'Unable to verify location',
  decision: 'unresolved',
  allowed: false,
  legal_ind: false,
  reason: 'We could not verify your location. Please check your connection and try again.',
}

export function authCheck(request: Details): Promise<SignInAnswer> {
  return auth
    .postAs<WrappedAnswer>('/v1/authenticate/check', request)
    .catch(failureBody<WrappedAnswer>)
    .then(answer => answer.auth_response ?? refusal(answer, 'Unable to check that'))
}

export function authForgot(request: Details): Promise<SignInAnswer> {
  return auth
    .postAs<WrappedAnswer>('/v1/authenticate/forgot', request)
    .catch(failureBody<WrappedAnswer>)
    .then(answer => answer.auth_response ?? refusal(answer, 'Unable to start a reset'))
}

export async function authLogin(
  request: { attribute: string },
  { value, password }: Credentials,
): Promise<SignInAnswer> {
  const headers = { Authorization: `Basic ${latin1Base64(`${value}:${password}`)}` }
  return auth
    .postAs<WrappedAnswer>('/v1/authenticate/login', request, { headers })
    .catch(failureBody<WrappedAnswer>)
    .then(answer => answer.login_response ?? refusal(answer, 'Unable to sign in'))
}

export function getAuthStrategy(id: Id) {
  return auth.get(path`/v1/authenticate/strategy/id/${id}`).catch(failureBody)
}

export function executeAuthStrategy(request: StrategyStart) {
  return auth
    .postAs<StrategyStartAnswer>('/v1/authenticate/strategy/try', request)
    .catch(failureBody<StrategyStartAnswer>)
}

export function verifyAuthStrategy(request: CodeCheck) {
  return auth
    .postAs<SignInAnswer>('/v1/authenticate/strategy/identifier/verify', request)
    .catch(failureBody<SignInAnswer>)
}

export function authenticatePlayer(request: Details) {
  return auth.post('/v1/players/player/authenticate', request).catch(failureBody)
}

export function authenticatePhone(request: Details) {
  return auth.post('/v1/players/player/phone/authenticate', request).catch(failureBody)
}

export function verifyPhone(request: Details) {
  return auth.post('/v1/players/player/phone/verify', request).catch(failureBody)
}

export function getShortToken() {
  return auth.get('/v1/players/tokens/short').catch(failureBody)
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
  return btoa(String.fromCharCode(...new TextEncoder().encode(`${value}:${password}`)))
}

export function getCurrentAuthBaseURL(): string {
  return getEndpoints().AUTH_SVC_API
}

type WrappedAnswer = {
  auth_response?: SignInAnswer
  login_response?: SignInAnswer
  message?: string
}

function refusal(answer: WrappedAnswer, text: string): SignInAnswer {
  return { result: 'fail', message: answer.message || text }
}

/** Encodes the credentials with one byte per character, as the password sign-in expects them. */
function latin1Base64(text: string): string {
  try {
    return btoa(text)
  } catch {
    throw new Error('That username or password has characters we can’t accept.')
  }
}
