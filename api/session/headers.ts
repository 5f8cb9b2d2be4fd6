import { getEndpoints } from '../transport/environment'
import { sharedHeaders } from '../transport/http'

type TokenListener = (accessToken: string | undefined) => void

const tokenListeners = new Set<TokenListener>()

export function setBearerToken(accessToken?: string) {
  setHeader('Authorization', accessToken && `Bearer ${accessToken}`)
  for (const listener of tokenListeners) listener(accessToken)
}

export const isSignedIn = () => 'Authorization' in sharedHeaders

/**
 * Calls the listener with each new access token, also after a token refresh, and with undefined at sign-out.
 * Returns the unsubscribe function.
 */
export function onBearerToken(listener: TokenListener): () => void {
  tokenListeners.add(listener)
  return () => tokenListeners.delete(listener)
}

export function setAPIKey() {
  setHeader('x-api-key', getEndpoints().CLIENT_API_KEY)
}

export function setDistinctToken(distinctId?: string) {
  setHeader('distinctid', distinctId)
}

export function setSessionToken(sessionId?: string) {
  setHeader('sessionid', sessionId)
}

function setHeader(name: string, value: string | undefined) {
  if (value) sharedHeaders[name] = value
  else delete sharedHeaders[name]
}
