import type { PageEnd, PageLook } from './pageWindow'
import { pause } from './pause'

export type { PageEnd, PageLook }

const LOOK_AGAIN_MS = 500

let page: Window | null = null

/** Opens an external page in a new window, and resolves when the window has been closed. */
export async function showPage(address: string): Promise<PageEnd> {
  // Without "noopener", because the app must be able to close the window and to notice that it was closed.
  // The name makes the next page reuse the same window.
  const opened = window.open(address, 'provider', 'popup,width=480,height=720')
  if (!opened) return 'blocked'
  page = opened
  opened.focus()
  while (!opened.closed) await pause(LOOK_AGAIN_MS)
  return 'closed'
}

export async function hidePage(): Promise<void> {
  page?.close()
}
