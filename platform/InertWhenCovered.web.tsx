import type { ReactNode } from 'react'

type InertWhenCoveredProps = { isCovered: boolean; children: ReactNode }

/**
 * Wraps a page that another page may cover. While it is covered, it ignores presses and keys, and screen
 * readers skip it.
 */
export function InertWhenCovered({ isCovered, children }: InertWhenCoveredProps) {
  return (
    <div inert={isCovered} style={{ display: 'contents' }}>
      {children}
    </div>
  )
}
