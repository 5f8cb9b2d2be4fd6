import { useEngagement } from '@quorvex/exchange/engagements'

const BIDS_FRESH_MS = 4_000
const START_FRESH_MS = 15_000

/** Reads an auction again and again until it is closed: no push tells of bids, nor of the start. */
export function useAuctionNews(engagement_key: string, auctionStatus: string | undefined) {
  const freshMs = auctionStatus === 'in_progress' ? BIDS_FRESH_MS : START_FRESH_MS
  useEngagement(engagement_key, auctionStatus ? freshMs : undefined)
}
