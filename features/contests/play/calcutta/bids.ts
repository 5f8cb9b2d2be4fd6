/*
 * Derives the wording of an item's bid and the smallest bid that would take the lead, both from
 * one reading of the highest bid.
 */
import type { CalcuttaItem } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { roundToCents } from '@quorvex/exchange/money'

export type BidTerms = { minBid: number; increment: number }

/** Returns the highest bid, or 0 if there is none. */
function highBidOf({ current_bid, winning_bid_amount }: CalcuttaItem): number {
  return current_bid ?? winning_bid_amount ?? 0
}

export function formatHighBid(
  item: CalcuttaItem,
  { minBid }: BidTerms,
  isLeading: boolean,
): string {
  const highBid = highBidOf(item)
  if (highBid === 0) return `Opens at ${money(minBid)}`
  return `${isLeading ? 'Your bid' : 'High bid'} ${money(highBid)}`
}

export function minLeadingBid(item: CalcuttaItem, { minBid, increment }: BidTerms): number {
  const highBid = highBidOf(item)
  // With a high bid of 5 and an increment of 1 this gives 6. Rounding removes floating-point
  // residue such as 0.1 + 0.2.
  return highBid > 0 ? roundToCents(highBid + increment) : minBid
}
