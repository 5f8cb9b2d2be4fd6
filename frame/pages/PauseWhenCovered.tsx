import type { ReactNode } from 'react'

/**
 * Wraps a list on a page that other pages may cover. On a phone there is nothing to do: a covered page keeps
 * its layout, and is still visible while the next one slides in.
 */
export function PauseWhenCovered({ children }: { children: ReactNode }) {
  return children
}
