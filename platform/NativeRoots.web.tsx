import type { ReactNode } from 'react'
import { useControlKeys } from './browser/useControlKeys'
import { useFocusInSight } from './browser/useFocusInSight'
import { useFocusKept } from './browser/useFocusKept'
import { PressGuard } from './PressGuard'

/** A browser needs nothing around its gestures, and makes room for its keyboard by itself. */
export function NativeRoots({ children }: { children: ReactNode }) {
  useControlKeys()
  useFocusInSight()
  useFocusKept()
  return <PressGuard>{children}</PressGuard>
}
