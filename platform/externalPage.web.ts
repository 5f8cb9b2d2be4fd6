import type { PageColors, PageResult } from './externalPage'
import { pause } from './pause'

export type { PageColors, PageResult }

const POLL_MS = 500

let page: Window | null = null

/** Opens an external page in a new window, and resolves when the window has been closed. */
export async function showPage(url: string): Promise<PageResult> {
  // Without "noopener", because the app must be able to close the window and to notice that it was closed.
  // The name makes the next page reuse the same window.
  const opened = window.open(url, 'provider', 'popup,width=480,height=720')
  if (!opened) return 'blocked'
  page = opened
  opened.focus()
  while (!opened.closed) await pause(POLL_MS)
  return 'closed'
}

export async function hidePage(): Promise<void> {
  page?.close()
}
