import type { EventStatus } from '@quorvex/exchange/schedule'
import { Badge } from '@quorvex/ui'
import type { ReactNode } from 'react'

type StatusBadgeProps = {
  status: EventStatus
  /** Shown until the game starts. */
  children?: ReactNode
}

/** Shows the current period of a live game, or how the game ended. */
export function StatusBadge({ status, children }: StatusBadgeProps) {
  const { live, closedReason, period = 'Live' } = status
  if (!live && !closedReason) return children
  return <Badge tone={live ? 'live' : 'neutral'} label={closedReason ?? period} />
}
