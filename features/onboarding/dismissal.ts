import { recall, remember, useRemembered } from '@quorvex/platform/remembered'

const DISMISSED = 'welcome_strip_dismissed'

/** Reads the setting before the first render, so that the strip doesn't appear late and move the page. */
export const readWelcomeAhead = () => recall(DISMISSED)

/** Whether the welcome strip was dismissed on this device. Undefined while that is read from storage. */
export function useDismissal() {
  const text = useRemembered(DISMISSED)
  const isDismissed = text === undefined ? undefined : text === '1'
  const change = (next: boolean) => remember(DISMISSED, next ? '1' : null)
  return [isDismissed, change] as const
}
