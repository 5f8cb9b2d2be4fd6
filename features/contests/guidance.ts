/*
 * Builds two ready-made tips, one explaining squares and one explaining calcutta auctions, from a
 * helper that fixes every field except the id, title and body.
 */
import type { GuidanceItem } from '@quorvex/features/guidance'

/**
 * The string in `retiredBy` matches the evidence that `useJoinedEvidence` records, so change both
 * together.
 */
const rulesTip = (id: string, title: string, body: string): GuidanceItem => ({
  id,
  kind: 'primer',
  version: 1,
  priority: 70,
  title,
  body,
  retiredBy: ['contest.joined'],
  learnMore: 'contests',
})

export const SQUARES_RULES = rulesTip(
  'engagements.squares_rules',
  'Pick any squares — they are all equal right now.',
  'The numbers on each axis are drawn after the board fills, so no square is better than another until then. Payouts go by the score at the end of each period.',
)

export const CALCUTTA_RULES = rulesTip(
  'engagements.calcutta_rules',
  'This is an auction — you are bidding to own a team.',
  'Whoever bids highest owns that team for the tournament, and collects based on how far it goes. The money everyone bids is what funds the payouts.',
)
