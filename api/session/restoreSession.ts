import { setBearerToken } from './headers'
import { tellSessionEnd, watchSession } from './lifetime'
import { renewSession, renewTokens, setRefreshTokenInterceptor } from './renewal'
import {
  cacheTokens,
  removeTokens,
  setKeptPlayer,
  storedPlayer,
  storedRefreshToken,
  storedTokens,
  type TokenBundle,
} from './storedTokens'

export type RestoredSession = Partial<TokenBundle> & { authenticated?: boolean }

/** The app doesn't stand still for longer: what takes more time goes on behind its pages. */
const LONGEST_WAIT_MS = 2_000

/** Signs the player in again whose tokens the device kept. */
export async function restoreSession(deviceId: string): Promise<RestoredSession> {
  const stillLasts = watchSession()
  const tokens = await storedTokens()
  if (!tokens) return {}
  const player_id = await storedPlayer()
  if (!stillLasts()) return restoreSession(deviceId)

  const goOnWith = (current: typeof tokens): RestoredSession => {
    setKeptPlayer(player_id)
    setBearerToken(current.access_token)
    setRefreshTokenInterceptor(current.refresh_token, deviceId)
    return { authenticated: true, player_id, ...current }
  }
  // An unreadable expiry compares as false: the service decides then.
  const isExpired = Date.now() > new Date(tokens.expire_datetime).getTime()
  if (!isExpired) return goOnWith(tokens)

  const renewing = renewTokens(tokens.refresh_token, deviceId)
  const renewed = await Promise.race([renewing, patience()])
  if (renewed === 'late') {
    if (!stillLasts()) return restoreSession(deviceId)
    const session = goOnWith(tokens)
    // Calls that are refused until then wait for this same renewal.
    renewSession(tokens.refresh_token, deviceId, renewing).catch(() => undefined)
    return session
  }
  // Someone signed in or out meanwhile, or another browser tab was first: what is stored decides.
  const stored = await storedRefreshToken()
  if (!stillLasts() || stored !== tokens.refresh_token) return restoreSession(deviceId)
  if (renewed.refused) {
    await removeTokens()
    tellSessionEnd('ran out')
    return {}
  }
  // Silence ends no session: the next call that is refused renews it.
  if (!renewed.tokens) return goOnWith(tokens)

  const { access_token, refresh_token, expire_datetime } = renewed.tokens
  await cacheTokens(access_token, undefined, refresh_token, expire_datetime)
  if (!stillLasts()) return restoreSession(deviceId)
  return goOnWith({ access_token, refresh_token, expire_datetime })
}

function patience(): Promise<'late'> {
  return new Promise(resolve => setTimeout(resolve, LONGEST_WAIT_MS, 'late'))
}
