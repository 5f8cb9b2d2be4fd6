import type { PushChannel, PushData, PushPermissionState } from './push'
import { scripted } from './scriptedDevice'

export type { PushChannel, PushData, PushPermissionState }

type Script = {
  permission: Exclude<PushPermissionState, 'unsupported'>
  /** What the player answers to the system's question. */
  answer?: 'granted' | 'denied'
  token?: string
}

/** A browser has no push service of this kind. Scripted, it plays a phone's. */
const script = scripted<Script>('push')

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
  whileOpen: async (_isNews: (data: PushData) => boolean): Promise<void> => undefined,
  onTap: (_listener: (data: PushData) => void) => () => {},
}
