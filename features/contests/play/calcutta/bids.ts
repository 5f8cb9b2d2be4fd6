import type { CalcuttaItem, EngagementDetail, MarketType } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { toCents } from '@quorvex/exchange/money'

export type BidTerms = { minBid: number; increment: number; marketType?: MarketType }

/** 0 while nobody has bid. */
function highBidOf({ current_bid, winning_bid_amount }: CalcuttaItem): number {
  return Number(current_bid ?? winning_bid_amount ?? 0)
}

/** Why closing the auction now would call the contest off; nothing where players compete for a pot. */
export function whyNothingToPlayFor({
  engagement: { entry_cost, participant_count = 0 },
  detail: { items = [] },
}: EngagementDetail<'calcutta'>): string | undefined {
  const sold = items.filter(item => highBidOf(item) > 0)
  if (sold.length === 0) return 'Nobody has bid yet.'
  const bidders = new Set(sold.map(item => String(item.winning_player_id))).size
  const payers = Number(entry_cost) > 0 ? participant_count : bidders
  return payers < 2 ? 'Only one player has money in the pot.' : undefined
}

export function bidText(item: CalcuttaItem, terms: BidTerms, isOwn: boolean): string {
  const { minBid, marketType } = terms
  const highBid = highBidOf(item)
  if (highBid === 0) return `Opens at ${money(minBid, marketType)}`
  return `${isOwn ? 'Your bid' : 'High bid'} ${money(highBid, marketType)}`
}

export function nextBid(item: CalcuttaItem, { minBid, increment }: BidTerms): number {
  const highBid = highBidOf(item)
  return highBid > 0 ? toCents(highBid + increment) : minBid
}
