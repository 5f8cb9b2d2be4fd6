import type { PushChannel, PushData, PushPermissionState } from './push'
import { readDeviceScript } from './scriptedDevice'

export type { PushChannel, PushData, PushPermissionState }

type Script = {
  permission: Exclude<PushPermissionState, 'unsupported'>
  /** The player's answer when the system asks for the permission. */
  answer?: 'granted' | 'denied'
  token?: string
}

/**
 * Browsers don't support these push notifications. Tests and demonstrations can mock a phone's permission and
 * token with this data.
 */
const script = readDeviceScript<Script>('push')

let answer: PushPermissionState | undefined

export const push = {
  permission: async (): Promise<PushPermissionState> =>
    answer ?? script?.permission ?? 'unsupported',

  async askPermission(): Promise<PushPermissionState> {
    if (!script) return 'unsupported'
    answer = script.permission === 'granted' ? 'granted' : (script.answer ?? 'denied')
    return answer
  },

  setChannels: async (_channels: PushChannel[]): Promise<void> => undefined,
  token: async (_projectId: string | undefined): Promise<string | undefined> => script?.token,
  dismissAll: async (): Promise<void> => undefined,
  setBadge: async (_count: number): Promise<void> => undefined,
  setForegroundFilter: async (_shouldShow: (data: PushData) => boolean): Promise<void> => undefined,
  onTap: (_listener: (data: PushData) => void) => () => {},
}
