import { recall, remember, useRemembered } from '@quorvex/platform/remembered'

const DISMISSED = 'welcome_strip_dismissed'

/** What stands below the strip needs to know how high it is. */
export const readWelcomeAhead = () => recall(DISMISSED)

/** Whether the welcome was waved away. Belongs to the device; unknown until that has been asked. */
export function useDismissal() {
  const text = useRemembered(DISMISSED)
  const isDismissed = text === undefined ? undefined : text === '1'
  const change = (next: boolean) => remember(DISMISSED, next ? '1' : null)
  return [isDismissed, change] as const
}
