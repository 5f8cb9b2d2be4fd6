import type { PageEnd, PageLook } from './pageWindow'
import { pause } from './pause'

export type { PageEnd, PageLook }

const LOOK_AGAIN_MS = 500

let page: Window | null = null

/** Shows an outside page in a window of its own, and tells when it is gone. */
export async function showPage(address: string): Promise<PageEnd> {
  // With "noopener" the app could neither close the window nor see that it was closed. Its name has the next
  // page take its place.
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
