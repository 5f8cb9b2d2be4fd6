import { useInnerPage } from '@quorvex/frame'
import { useBreakpoint } from '@quorvex/ui'

/**
 * Makes "Back" close something that has opened within the ticket. In the rail beside the page, "Back" applies
 * to the page instead.
 */
export function useTicketInnerPage(isOpen: boolean, goBack: () => void) {
  const { isDesktopFull } = useBreakpoint()
  useInnerPage(isOpen && !isDesktopFull, goBack)
}
