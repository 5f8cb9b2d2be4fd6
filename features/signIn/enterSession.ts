import { APIOverrides, type SignInAnswer } from '@quorvex/api'
import { watchPlace } from '@quorvex/frame'
import type { ApiState } from '@quorvex/frame/session'
import { KeptBack } from '@quorvex/frame/writes'

/**
 * Asks for what signs a player in. The answer counts only for whoever still waits at the form: others may be
 * signing in as somebody else by then.
 */
export async function answerHere<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const isHere = watchPlace()
  const answer = await ask()
  if (!isHere()) throw new KeptBack()
  return answer
}

/** Signs the player in on this device, with what the service has given them. */
export async function enterSession(tokens: SignInAnswer, deviceId: string, api: ApiState) {
  const isIn = await begin(tokens, deviceId, api)
  if (!isIn) throw new Error('We couldn’t keep you signed in on this device. Try again.')
}

/** Stopped half-way, by a device that can't keep the tokens, it leaves nobody signed in. */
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
    // Told by the answer.
  }
  end()
  await APIOverrides.logoutApp().catch(() => undefined)
  return false
}
