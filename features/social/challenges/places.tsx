import { useSideAnswer } from '@quorvex/frame'
import type { ReactNode } from 'react'

type Place = ReturnType<typeof useSideAnswer>

type Read = { data: unknown; errorUpdateCount: number }

/** Where a section of the page belongs, by when its answer came. A failure is an answer, too. */
export function usePlace(name: string, { data, errorUpdateCount }: Read): Place {
  return useSideAnswer(name, data !== undefined || errorUpdateCount > 0)
}

/** The sections in their order. Those that come late follow the others: there they move nothing. */
export function InPlace({ sections }: { sections: [Place, ReactNode][] }) {
  const inTime = sections.filter(([place]) => place !== 'late')
  const late = sections.filter(([place]) => place === 'late')
  return [...inTime, ...late].map(([, section]) => section)
}
