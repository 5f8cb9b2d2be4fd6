import { useBreakpoint, useRoomForLetters } from '@quorvex/ui'

/** In a lower window a ticket beside the page has no room for its details and the keypad. */
const LOWEST_FOR_DETAILS = 900

/** Whether the keypad covers what the ticket tells of its order. */
export function useKeypadCovers(): boolean {
  const { isMobile } = useBreakpoint()
  const isLow = useRoomForLetters() < LOWEST_FOR_DETAILS
  return isMobile || isLow
}
