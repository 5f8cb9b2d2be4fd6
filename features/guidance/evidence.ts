/** What a player may have done already, and the part of the app that it belongs to. */
const EVIDENCE_AREA = {
  'order.placed': 'markets',
  'order.filled': 'markets',
  'order.resting': 'markets',
  'order.expired': 'markets',
  'order.cancelled': 'markets',
  'position.sold': 'markets',
  vouched: 'account',
  deposited: 'account',
  'profile.complete': 'account',
  'contest.joined': 'contests',
  'tour.seen': 'account',
  'group.member': 'social',
  'h2h.sent': 'social',
  'h2h.received': 'social',
  'follow.any': 'social',
  'trade.hidden': 'social',
} as const

export type EvidenceKey = keyof typeof EVIDENCE_AREA

/** A key that is missing is not true. */
export type Evidence = Partial<Record<EvidenceKey, boolean>>
