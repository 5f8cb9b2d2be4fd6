import type { EventStatus } from '@quorvex/exchange/schedule'
import { Badge } from '@quorvex/ui'
import type { ReactNode } from 'react'

type StatusBadgeProps = {
  status: EventStatus
  /** Tells of the start, while that lies ahead. */
  children?: ReactNode
}

/** The period of a game that is on, or how it ended. */
export function StatusBadge({ status, children }: StatusBadgeProps) {
  const { live, ending, period = 'Live' } = status
  if (!live && !ending) return children
  return <Badge tone={live ? 'live' : 'neutral'} label={ending ?? period} />
}
