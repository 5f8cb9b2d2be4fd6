import { useBreakpoint, useRoomForLetters } from '@quorvex/ui'

/** In lower windows, a ticket beside the page has no space for both its details and the keypad. */
const LOWEST_FOR_DETAILS = 900

/** Whether the keypad, when open, covers the details of the order. */
export function useKeypadCovers(): boolean {
  const { isMobile } = useBreakpoint()
  const isLow = useRoomForLetters() < LOWEST_FOR_DETAILS
  return isMobile || isLow
}
