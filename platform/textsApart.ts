import type { ReactNode } from 'react'

/** Phones leave texts as they are. */
export const textsApart = (children: ReactNode) => children
