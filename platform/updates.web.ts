import { create } from 'zustand'
import { scripted } from './scriptedDevice'
import { siteAnswers } from './siteAnswers'

/** A browser gets new code with the page. Scripted, it plays a device with an update at hand. */
const manifest = scripted<object>('update')

const usePending = create(() => ({ isPending: false }))

export const updates = {
  isEnabled: manifest !== undefined,
  isEmbedded: true,
  runtimeVersion: undefined,
  updateId: undefined,

  check: async (): Promise<unknown> => manifest,
  fetch: async (): Promise<void> => usePending.setState({ isPending: true }),
  /** The site may answer late: by then the player may be at something else. */
  async reload(isStillWanted = () => true): Promise<void> {
    if (!(await siteAnswers())) throw new Error('The app can’t be loaded.')
    if (isStillWanted()) window.location.reload()
  },
}

export function useUpdateIsPending(): boolean {
  return usePending(state => state.isPending)
}
