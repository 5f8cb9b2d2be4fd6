import type { CalcuttaDetail, EngagementDetail } from '@quorvex/api'
import { isFull } from '@quorvex/exchange/engagements'

/** What its organiser can do with a contest, beside changing what players see of it. */
type Tool = 'activate' | 'invite' | 'startAuction' | 'closeAuction' | 'closeBoard' | 'grade'

/** The tools that do something as the contest stands. No other is shown. */
export function offeredTools({ engagement, detail }: EngagementDetail): Record<Tool, boolean> {
  const { engagement_type: type, status, close_datetime } = engagement
  const isOpen = status === 'open'
  const isGoingOn = isOpen || status === 'locked'
  const { auction_status: auction } = detail as CalcuttaDetail
  return {
    activate: status === 'draft',
    invite: isOpen && !isFull(engagement),
    startAuction: isGoingOn && Boolean(auction) && auction !== 'in_progress',
    closeAuction: isGoingOn && auction === 'in_progress',
    // Any other board is closed by its time.
    closeBoard: isOpen && type === 'squares' && !close_datetime,
    // Squares pay by themselves. A quiz may be over before its entries close.
    grade: type === 'squares' ? false : type === 'poll' ? isGoingOn : status === 'locked',
  }
}
