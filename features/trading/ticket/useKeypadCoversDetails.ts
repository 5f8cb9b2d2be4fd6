import { useBreakpoint, useFontAdjustedHeight } from '@quorvex/ui'

/** In lower windows, a ticket beside the page has no space for both its details and the keypad. */
const MIN_HEIGHT_FOR_DETAILS = 900

/** Whether the keypad, when open, covers the details of the order. */
export function useKeypadCoversDetails(): boolean {
  const { isMobile } = useBreakpoint()
  const isLow = useFontAdjustedHeight() < MIN_HEIGHT_FOR_DETAILS
  return isMobile || isLow
}
