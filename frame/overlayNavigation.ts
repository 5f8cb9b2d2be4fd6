import { duration } from '@quorvex/ui'
import { afterInteractions } from './afterInteractions'

/** Both waits outlast a closing sheet, whose window is gone 180 ms after it starts to close. */
const NAVIGATION_WAIT_MS = duration.fast + 60
const NEXT_SHEET_WAIT_MS = duration.fast + 56

/** Leaves a sheet for a screen: a navigation under a closing sheet would be lost or jump. */
export function navigateFromOverlay(close: (() => void) | undefined, navigate: () => void) {
  close?.()
  setTimeout(navigate, NAVIGATION_WAIT_MS)
}

/** Opens a sheet from one that is closing: two at once would fight over the window. */
export function handoffToSheet(open: () => void) {
  setTimeout(() => afterInteractions(open), NEXT_SHEET_WAIT_MS)
}
