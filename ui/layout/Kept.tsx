import { Activity, type ReactNode } from 'react'
import { ThemeAgain } from '../theme/ThemeProvider'

/**
 * Keeps what it holds, with all that was begun there, while it is out of sight. React tells what lies in an
 * `Activity` only part of a theme that changed meanwhile: here all of it hears.
 */
export function Kept({ isShown, children }: { isShown: boolean; children: ReactNode }) {
  return (
    <Activity mode={isShown ? 'visible' : 'hidden'}>
      <ThemeAgain>{children}</ThemeAgain>
    </Activity>
  )
}
