import { setBearerToken } from './headers'
import { tellSessionEnd, watchSession } from './lifetime'
import { renewTokens, setRefreshTokenInterceptor } from './renewal'
import {
  cacheTokens,
  keepTokensOf,
  removeTokens,
  storedPlayer,
  storedRefreshToken,
  storedTokens,
} from './storedTokens'

export type RestoredSession = {
  authenticated?: boolean
  player_id?: string
  access_token?: string
  refresh_token?: string
  expire_datetime?: string
  /** Signed out only because the service could not be reached: worth another start later. */
  unreachable?: boolean
}

/** Signs the player in again whose tokens the device kept. */
export async function restoreSession(deviceId: string): Promise<RestoredSession> {
  const stillLasts = watchSession()
  let tokens = await storedTokens()
  if (!tokens) return {}

  // An unreadable expiry compares as false: the service decides then.
  if (Date.now() > new Date(tokens.expire_datetime).getTime()) {
    const renewed = await renewTokens(tokens.refresh_token, deviceId)
    // Someone signed in or out meanwhile, or another browser tab was first: what is stored decides.
    const stored = await storedRefreshToken()
    if (!stillLasts() || stored !== tokens.refresh_token) return restoreSession(deviceId)
    if (!renewed.tokens) {
      if (!renewed.refused) return { unreachable: true }
      await removeTokens('access_token', 'refresh_token', 'auth_expire_time')
      tellSessionEnd()
      return {}
    }
    const fresh = renewed.tokens
    tokens = {
      access_token: fresh.access_token,
      refresh_token: fresh.refresh_token,
      expire_datetime: fresh.expire_datetime,
    }
    await cacheTokens(tokens.access_token, undefined, tokens.refresh_token, tokens.expire_datetime)
  }
  const player_id = await storedPlayer()
  if (!stillLasts()) return restoreSession(deviceId)

  keepTokensOf(player_id)
  setBearerToken(tokens.access_token)
  setRefreshTokenInterceptor(tokens.refresh_token, deviceId)
  return { authenticated: true, player_id, ...tokens }
}
