import type { CalcuttaDetail, EngagementDetail } from '@quorvex/api'
import { isFull } from '@quorvex/exchange/engagements'

/** What the organiser can do with a contest, apart from editing its details. */
type Tool = 'activate' | 'invite' | 'startAuction' | 'closeAuction' | 'closeBoard' | 'grade'

/** Returns which tools work in the contest's current state. The others are hidden. */
export function availableTools({ engagement, detail }: EngagementDetail): Record<Tool, boolean> {
  const { engagement_type: type, status, close_datetime } = engagement
  const isOpen = status === 'open'
  const isRunning = isOpen || status === 'locked'
  const { auction_status: auction } = detail as CalcuttaDetail
  return {
    activate: status === 'draft',
    invite: isOpen && !isFull(engagement),
    startAuction: isRunning && Boolean(auction) && auction !== 'in_progress',
    closeAuction: isRunning && auction === 'in_progress',
    // A board with a closing time closes automatically.
    closeBoard: isOpen && type === 'squares' && !close_datetime,
    // Squares are paid out automatically. A poll can be graded before its entries close, because its
    // questions may be over by then.
    grade: type === 'squares' ? false : type === 'poll' ? isRunning : status === 'locked',
  }
}
