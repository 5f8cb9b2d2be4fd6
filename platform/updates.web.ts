import { create } from 'zustand'
import { pageOnSite } from './pageOnSite'
import { scripted } from './scriptedDevice'

/**
 * Browsers load new code together with the page. A scripted device mocks a phone that has an update
 * available.
 */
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
  /**
   * Reloads the page. The site may respond late, so a player who has started anything until then, such as an
   * order, isn't interrupted.
   */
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
