import type { EngagementDetail, EngagementRecord } from '@quorvex/api'
import { defaultJoinOptions, isFull, money, takesEntries } from '@quorvex/exchange/engagements'
import { toCents } from '@quorvex/exchange/money'
import { kindOf } from '../play/kinds'

/** What the player can do about being in a contest. */
export function entering(contest: EngagementDetail, now: number) {
  const { engagement_type, status, my_entry } = contest.engagement
  const { needsNoEntry: isJoinless = false, canLeave } = kindOf(engagement_type) ?? {}
  const isIn = my_entry?.status === 'active'
  const isOpen = status === 'open'
  const canEnter = takesEntries(contest.engagement, now)
  // Where that is over because it is full, the button to join says so.
  const needsNoEntry = isJoinless && !isFull(contest.engagement)
  return {
    isIn,
    canPlay: (isOpen || status === 'locked') && (isIn || needsNoEntry),
    canJoin: canEnter && !isIn && !needsNoEntry,
    canLeave: canEnter && isIn && (canLeave?.(contest, now) ?? true),
  }
}

/** All that joining takes from the balance, and the words for it when it is more than the entry. */
export function joinCost(engagement: EngagementRecord): { cost: number; escrowNote?: string } {
  const { market_type } = engagement
  const entry = Number(engagement.entry_cost) || 0
  const escrow = defaultJoinOptions(engagement).escrow_amount ?? 0
  const cost = toCents(entry + escrow)
  if (escrow === 0) return { cost }
  const parts = entry > 0 ? `${money(entry, market_type)} entry and ` : ''
  return { cost, escrowNote: `${parts}${money(escrow, market_type)} to bid with in the auction` }
}
