import { create } from 'zustand'
import { fetchCurrentPage } from './fetchCurrentPage'
import { readDeviceScript } from './scriptedDevice'

/**
 * Browsers load new code together with the page. Tests and demonstrations can mock a phone that has an update
 * available.
 */
const manifest = readDeviceScript<object>('update')

const INPUT_EVENTS = ['pointerdown', 'keydown', 'popstate']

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
    const markBusy = () => {
      isBusy = true
    }
    for (const name of INPUT_EVENTS) window.addEventListener(name, markBusy, true)
    const page = await fetchCurrentPage()
    for (const name of INPUT_EVENTS) window.removeEventListener(name, markBusy, true)
    if (!page) throw new Error('The app can’t be loaded.')
    if (!isBusy) window.location.reload()
  },
}

export function useUpdateIsPending(): boolean {
  return usePending(state => state.isPending)
}
