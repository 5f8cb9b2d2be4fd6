import { APIOverrides, type SignInAnswer } from '@quorvex/api'
import { watchPlace } from '@quorvex/frame'
import type { ApiState } from '@quorvex/frame/session'
import { KeptBack } from '@quorvex/frame/writes'

/**
 * Sends a sign-in request and returns its response. Throws if the player has left the form before the
 * response arrives: by then they may be signing in to another account.
 */
export async function answerHere<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const isHere = watchPlace()
  const answer = await ask()
  if (!isHere()) throw new KeptBack()
  return answer
}

/** Starts the player's session on this device, with the tokens from the service. */
export async function enterSession(tokens: SignInAnswer, deviceId: string, api: ApiState) {
  const isIn = await begin(tokens, deviceId, api)
  if (!isIn) throw new Error('We couldn’t keep you signed in on this device. Try again.')
}

/**
 * Returns whether the session started. If it fails half-way, for example because the device can't
 * store the tokens, signs out again.
 */
async function begin(
  tokens: SignInAnswer,
  deviceId: string,
  { refresh, end }: ApiState,
): Promise<boolean> {
  try {
    const signIn = { ...tokens, distinct_id: deviceId }
    const { result } = await APIOverrides.authenticateApp(signIn, { cache: true })
    if (result === 'fail') return false
    if ((await refresh()).authenticated) return true
  } catch {
    // The return value reports the failure.
  }
  end()
  await APIOverrides.logoutApp().catch(() => undefined)
  return false
}
