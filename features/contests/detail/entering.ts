import type { EngagementRecord } from '@quorvex/api'
import { defaultJoinOptions, isFull } from '@quorvex/exchange/engagements'
import { toCents } from '@quorvex/exchange/money'
import { kindOf } from '../play/kinds'

/** What the player can do about being in a contest. */
export function entering(engagement: EngagementRecord) {
  const { engagement_type, status, my_entry } = engagement
  const kind = kindOf(engagement_type)
  const { needsNoEntry = false, canLeave = true } = kind ?? {}
  const isIn = my_entry?.status === 'active'
  const isOpen = status === 'open'
  const isShutOut = isOpen && !isIn && isFull(engagement)
  return {
    isIn,
    isShutOut,
    canPlay: (isOpen || status === 'locked') && (isIn || needsNoEntry) && !isShutOut,
    // Nobody pays into what can't be played here.
    canJoin: kind !== undefined && isOpen && !isIn && !needsNoEntry && !isShutOut,
    canLeave: isOpen && isIn && canLeave,
  }
}

/** All that joining takes from the balance: the entry, and in an auction what there is to bid with. */
export function joinCost(engagement: EngagementRecord): number {
  const { escrow_amount = 0 } = defaultJoinOptions(engagement)
  return toCents((engagement.entry_cost ?? 0) + escrow_amount)
}
