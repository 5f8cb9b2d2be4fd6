import { APIOverrides, type SignInAnswer } from '@quorvex/api'
import type { ApiState } from '@quorvex/frame/session'

/**
 * Signs the player in on this device, and tells whether that came about. Stopped half-way, by a
 * device that can't keep the tokens, it leaves nobody signed in.
 */
export async function enterSession(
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
