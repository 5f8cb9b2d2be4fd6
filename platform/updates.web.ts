import { create } from 'zustand'
import { pageOnSite } from './pageOnSite'
import { scripted } from './scriptedDevice'

/** A browser gets new code with the page. Scripted, it plays a device with an update at hand. */
const manifest = scripted<object>('update')

const DEEDS = ['pointerdown', 'keydown', 'popstate']

const usePending = create(() => ({ isPending: false }))

export const updates = {
  isEnabled: manifest !== undefined,
  isEmbedded: true,
  runtimeVersion: undefined,
  updateId: undefined,

  check: async (): Promise<unknown> => manifest,
  fetch: async (): Promise<void> => usePending.setState({ isPending: true }),
  /** The site may answer late. Whoever does anything until then, be it in an order beside the page, goes on with that. */
  async reload(): Promise<void> {
    let isBusy = false
    const begin = () => {
      isBusy = true
    }
    for (const deed of DEEDS) window.addEventListener(deed, begin, true)
    const page = await pageOnSite()
    for (const deed of DEEDS) window.removeEventListener(deed, begin, true)
    if (!page) throw new Error('The app can’t be loaded.')
    if (!isBusy) window.location.reload()
  },
}

export function useUpdateIsPending(): boolean {
  return usePending(state => state.isPending)
}
