import { hidePage, showPage } from '@quorvex/platform/externalPage'
import { pause } from '@quorvex/platform/pause'
import type { Theme } from '@quorvex/ui'
import { create } from 'zustand'

type RedirectPage = {
  isOpen: boolean
  /** URL of a page whose window the browser has blocked. */
  blocked?: string
}

const useRedirectPage = create<RedirectPage>(() => ({ isOpen: false }))

const CLOSING_MS = 350

/** Shows a provider's page until the player or the app closes it. */
export async function openRedirect(url: string, theme?: Theme): Promise<void> {
  // A URL such as "javascript:…" would run its code inside the app.
  if (!/^https?:\/\//i.test(url)) throw new Error('That page can’t be opened.')
  useRedirectPage.setState({ isOpen: true, blocked: undefined })
  const { surface, primary } = theme?.colors ?? {}
  const end = await showPage(url, { toolbarColor: surface, controlsColor: primary }).catch(
    () => 'blocked',
  )
  useRedirectPage.setState({ isOpen: false, blocked: end === 'blocked' ? url : undefined })
}

export async function closeRedirect(): Promise<void> {
  const { isOpen } = useRedirectPage.getState()
  useRedirectPage.setState({ isOpen: false, blocked: undefined })
  if (!isOpen) return
  await hidePage().catch(() => undefined)
  await pause(CLOSING_MS)
}

/**
 * Returns whether the provider's page is open. A blocked window counts as open, because the player can still
 * open it with a button.
 */
export function redirectIsOpen(): boolean {
  const { isOpen, blocked } = useRedirectPage.getState()
  return isOpen || blocked !== undefined
}

export function useBlockedUrl(): string | undefined {
  return useRedirectPage(({ blocked }) => blocked)
}
