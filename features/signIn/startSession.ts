import { APIOverrides, type SignInResponse } from '@quorvex/api'
import { createPageCheck } from '@quorvex/frame'
import type { ApiState } from '@quorvex/frame/session'
import { NotSentError } from '@quorvex/frame/writes'

/**
 * Sends a sign-in request and returns its response. Throws if the player has left the form before the
 * response arrives: by then they may be signing in to another account.
 */
export async function sendSignInRequest<Answer>(send: () => Promise<Answer>): Promise<Answer> {
  const isStillOnPage = createPageCheck()
  const answer = await send()
  if (!isStillOnPage()) throw new NotSentError()
  return answer
}

/** Starts the player's session on this device, with the tokens from the service. */
export async function startSession(tokens: SignInResponse, deviceId: string, api: ApiState) {
  const hasStarted = await tryStartSession(tokens, deviceId, api)
  if (!hasStarted) throw new Error('We couldn’t keep you signed in on this device. Try again.')
}

/**
 * Returns whether the session started. If it fails half-way, for example because the device can't
 * store the tokens, signs out again.
 */
async function tryStartSession(
  tokens: SignInResponse,
  deviceId: string,
  { refresh, endSession }: ApiState,
): Promise<boolean> {
  try {
    const signIn = { ...tokens, distinct_id: deviceId }
    const { result } = await APIOverrides.authenticateApp(signIn, { cache: true })
    if (result === 'fail') return false
    if ((await refresh()).authenticated) return true
  } catch {
    // The return value reports the failure.
  }
  endSession()
  await APIOverrides.logoutApp().catch(() => undefined)
  return false
}
