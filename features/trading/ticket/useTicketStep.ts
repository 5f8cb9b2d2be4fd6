import { useInnerPage } from '@quorvex/frame'
import { useBreakpoint } from '@quorvex/ui'

/** For what opens within the ticket. In the rail that lies beside the page, whose "Back" is its own. */
export function useTicketStep(isOpen: boolean, goBack: () => void) {
  const { isDesktopFull } = useBreakpoint()
  useInnerPage(isOpen && !isDesktopFull, goBack)
}
