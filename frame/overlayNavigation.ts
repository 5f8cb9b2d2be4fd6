import { duration } from '@quorvex/ui'
import { afterInteractions } from './afterInteractions'

/** Both waits are longer than a sheet takes to close: its window disappears after 180 ms. */
const NAVIGATION_WAIT_MS = duration.fast + 60
const NEXT_SHEET_WAIT_MS = duration.fast + 56

/**
 * Closes a sheet and then navigates. During the closing animation, the navigation
 * could get lost or make the page jump.
 */
export function navigateFromOverlay(close: (() => void) | undefined, navigate: () => void) {
  close?.()
  setTimeout(navigate, NAVIGATION_WAIT_MS)
}

/** Opens a sheet after another one has closed. Two native modal windows at once would conflict. */
export function handoffToSheet(open: () => void) {
  setTimeout(() => afterInteractions(open), NEXT_SHEET_WAIT_MS)
}
