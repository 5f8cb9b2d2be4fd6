import type { ReactNode } from 'react'

type InertWhenCoveredProps = { isCovered: boolean; children: ReactNode }

/** Wraps a page that another page may cover. Phones take covered pages off the screen by themselves. */
export function InertWhenCovered({ children }: InertWhenCoveredProps) {
  return children
}
