import type { ReactNode } from 'react'
import { useControlKeys } from './browser/useControlKeys'
import { useFocusInSight } from './browser/useFocusInSight'
import { useFocusKept } from './browser/useFocusKept'
import { PressGuard } from './PressGuard'

/**
 * Adds the app's own handling of keys and focus. Browsers need no providers for gestures and the on-screen
 * keyboard.
 */
export function NativeRoots({ children }: { children: ReactNode }) {
  useControlKeys()
  useFocusInSight()
  useFocusKept()
  return <PressGuard>{children}</PressGuard>
}
