import type { ReactNode } from 'react'

/** Only browsers need this, because they can translate the page. */
export const translationSafe = (children: ReactNode) => children
