import type { EngagementRecord } from '@quorvex/api'
import { defaultJoinOptions } from '@quorvex/exchange/engagements'
import { toCents } from '@quorvex/exchange/money'
import { kindOf } from '../play/kinds'

/** What the player can do about being in a contest. */
export function entering({ engagement_type, status, my_entry }: EngagementRecord) {
  const kind = kindOf(engagement_type)
  const { needsNoEntry = false, canLeave = true } = kind ?? {}
  const isIn = my_entry?.status === 'active'
  const isOpen = status === 'open'
  return {
    isIn,
    canPlay: (isOpen || status === 'locked') && (isIn || needsNoEntry),
    // Nobody pays into what can't be played here.
    canJoin: kind !== undefined && isOpen && !isIn && !needsNoEntry,
    canLeave: isOpen && isIn && canLeave,
  }
}

/** All that joining takes from the balance: the entry, and in an auction what there is to bid with. */
export function joinCost(engagement: EngagementRecord): number {
  const { escrow_amount = 0 } = defaultJoinOptions(engagement)
  return toCents((engagement.entry_cost ?? 0) + escrow_amount)
}
