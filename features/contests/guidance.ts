import type { GuidanceItem } from './slots'

const RULES = {
  kind: 'primer',
  version: 1,
  priority: 70,
  retiredBy: ['contest.joined'],
  learnMore: 'contests',
} as const

export const SQUARES_RULES: GuidanceItem = {
  ...RULES,
  retiredBy: [...RULES.retiredBy],
  id: 'engagements.squares_rules',
  title: 'Pick any squares — they are all equal right now.',
  body: 'The numbers on each axis are drawn after the board fills, so no square is better than another until then. Payouts go by the score at the end of each period.',
}

export const CALCUTTA_RULES: GuidanceItem = {
  ...RULES,
  retiredBy: [...RULES.retiredBy],
  id: 'engagements.calcutta_rules',
  title: 'This is an auction — you are bidding to own a team.',
  body: 'Whoever bids highest owns that team for the tournament, and collects based on how far it goes. The money everyone bids is what funds the payouts.',
}
