import type { CalcuttaItem } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { toCents } from '@quorvex/exchange/money'

export type BidTerms = { minBid: number; increment: number }

/** Returns the highest bid, or 0 if there is none. */
function highBidOf({ current_bid, winning_bid_amount }: CalcuttaItem): number {
  return current_bid ?? winning_bid_amount ?? 0
}

export function bidText(item: CalcuttaItem, { minBid }: BidTerms, isOwn: boolean): string {
  const highBid = highBidOf(item)
  if (highBid === 0) return `Opens at ${money(minBid)}`
  return `${isOwn ? 'Your bid' : 'High bid'} ${money(highBid)}`
}

export function nextBid(item: CalcuttaItem, { minBid, increment }: BidTerms): number {
  const highBid = highBidOf(item)
  return highBid > 0 ? toCents(highBid + increment) : minBid
}
