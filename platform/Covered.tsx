import type { ReactNode } from 'react'

type CoveredProps = { isCovered: boolean; children: ReactNode }

/** What lies behind another page. Phones take it off the screen by themselves. */
export function Covered({ children }: CoveredProps) {
  return children
}
