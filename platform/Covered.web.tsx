import type { ReactNode } from 'react'

type CoveredProps = { isCovered: boolean; children: ReactNode }

/**
 * Wraps a page that another page may cover. While it is covered, it ignores presses and keys, and screen
 * readers skip it.
 */
export function Covered({ isCovered, children }: CoveredProps) {
  return (
    <div inert={isCovered} style={{ display: 'contents' }}>
      {children}
    </div>
  )
}
