import { readStoredText, storeText, useStoredText } from '@quorvex/platform/storedText'

const STORAGE_KEY = 'welcome_strip_dismissed'

/** Reads the setting before the first render, so that the strip doesn't appear late and move the page. */
export const prefetchWelcomeDismissal = () => readStoredText(STORAGE_KEY)

/** Whether the welcome strip was dismissed on this device. Undefined while that is read from storage. */
export function useWelcomeDismissal() {
  const text = useStoredText(STORAGE_KEY)
  const isDismissed = text === undefined ? undefined : text === '1'
  const change = (next: boolean) => storeText(STORAGE_KEY, next ? '1' : null)
  return [isDismissed, change] as const
}
