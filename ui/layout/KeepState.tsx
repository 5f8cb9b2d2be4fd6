import { Activity, type ReactNode } from 'react'
import { ThemeRelay } from '../theme/ThemeProvider'

/**
 * Keeps the state of its children while they are hidden. If the theme changes during that time, React only
 * updates some of the components in an `Activity`, so this provides the theme again inside.
 */
export function KeepState({ isShown, children }: { isShown: boolean; children: ReactNode }) {
  return (
    <Activity mode={isShown ? 'visible' : 'hidden'}>
      <ThemeRelay>{children}</ThemeRelay>
    </Activity>
  )
}
