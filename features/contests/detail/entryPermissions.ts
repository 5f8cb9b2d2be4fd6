import type { EngagementRecord } from '@quorvex/api'
import { defaultJoinOptions, isFull } from '@quorvex/exchange/engagements'
import { roundToCents } from '@quorvex/exchange/money'
import { contestKindOf } from '../play/kinds'

/** Returns whether the player is in a contest, and whether they can join, play or leave it. */
export function entryPermissions(engagement: EngagementRecord) {
  const { engagement_type, status, my_entry } = engagement
  const kind = contestKindOf(engagement_type)
  const { needsNoJoining = false, canLeave = true } = kind ?? {}
  const isIn = my_entry?.status === 'active'
  const isOpen = status === 'open'
  const isShutOut = isOpen && !isIn && isFull(engagement)
  return {
    isIn,
    isShutOut,
    canPlay: (isOpen || status === 'locked') && (isIn || needsNoJoining) && !isShutOut,
    // `kind` is undefined for contests that this version can't show: nobody should
    // pay for one that they can't play.
    canJoin: kind !== undefined && isOpen && !isIn && !needsNoJoining && !isShutOut,
    canLeave: isOpen && isIn && canLeave,
  }
}

/**
 * Returns the total that joining takes from the balance: the entry cost, plus the
 * money for bidding in an auction.
 */
export function joinCost(engagement: EngagementRecord): number {
  const { escrow_amount = 0 } = defaultJoinOptions(engagement)
  return roundToCents((engagement.entry_cost ?? 0) + escrow_amount)
}
