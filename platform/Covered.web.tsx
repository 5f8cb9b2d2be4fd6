import type { ReactNode } from 'react'

type CoveredProps = { isCovered: boolean; children: ReactNode }

/** What lies behind another page: neither a finger nor a key reaches it, and nobody reads it aloud. */
export function Covered({ isCovered, children }: CoveredProps) {
  return (
    <div inert={isCovered} style={{ display: 'contents' }}>
      {children}
    </div>
  )
}
