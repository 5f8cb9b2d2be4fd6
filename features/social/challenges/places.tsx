import type { useSideAnswer } from '@quorvex/frame'
import type { ReactNode } from 'react'

/** Where a section of the page belongs, by when its answer came. */
type Place = ReturnType<typeof useSideAnswer>

/** The sections in their order. Those that come late follow the others: there they move nothing. */
export function InPlace({ sections }: { sections: [Place, ReactNode][] }) {
  const inTime = sections.filter(([place]) => place !== 'late')
  const late = sections.filter(([place]) => place === 'late')
  return [...inTime, ...late].map(([, section]) => section)
}
