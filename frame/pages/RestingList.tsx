import type { ReactNode } from 'react'

/**
 * Holds a list of a page that others may cover. A phone keeps a covered page as it is, and shows it while
 * the next one slides in.
 */
export function RestingList({ children }: { children: ReactNode }) {
  return children
}
