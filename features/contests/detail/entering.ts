import type { CalcuttaDetail, EngagementDetail, EngagementRecord } from '@quorvex/api'
import { defaultJoinOptions, money } from '@quorvex/exchange/engagements'
import { toCents } from '@quorvex/exchange/money'

/** Played by whoever comes by: buying a square or staking makes the entry. */
const PLAYED_WITHOUT_JOINING = ['flash', 'squares']

/** A square is sold and a bracket withdrawn, and a stake stays in its pool. */
const NOT_LEFT = ['squares', 'bracket', 'flash']

/** What the player can do about being in a contest. */
export function entering({ engagement, detail }: EngagementDetail) {
  const { engagement_type: type, status, my_entry } = engagement
  const isIn = my_entry?.status === 'active'
  const isOpen = status === 'open'
  // A bid that leads an auction is binding.
  const isLeading =
    type === 'calcutta' &&
    (detail as CalcuttaDetail).items?.some(
      ({ winning_player_id: holder }) => holder && String(holder) === String(my_entry?.player_id),
    )
  const needsNoEntry = PLAYED_WITHOUT_JOINING.includes(type)
  return {
    isIn,
    canPlay: (isOpen || status === 'locked') && (isIn || needsNoEntry),
    canJoin: isOpen && !isIn && !needsNoEntry,
    canLeave: isOpen && isIn && !NOT_LEFT.includes(type) && !isLeading,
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
