import type { ReactNode } from 'react'
import { useControlKeys } from './browser/useControlKeys'
import { useKeepFocus } from './browser/useKeepFocus'
import { useScrollToFocus } from './browser/useScrollToFocus'
import { PressGuard } from './PressGuard'

/**
 * Adds the app's own handling of keys and focus. Browsers need no providers for gestures and the on-screen
 * keyboard.
 */
export function PlatformRoot({ children }: { children: ReactNode }) {
  useControlKeys()
  useScrollToFocus()
  useKeepFocus()
  return <PressGuard>{children}</PressGuard>
}
