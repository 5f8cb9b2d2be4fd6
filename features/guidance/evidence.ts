/** What a player may have done already. */
export type EvidenceKey =
  | 'order.placed'
  | 'order.filled'
  | 'order.resting'
  | 'order.expired'
  | 'order.cancelled'
  | 'position.sold'
  | 'vouched'
  | 'deposited'
  | 'profile.complete'
  | 'contest.joined'
  | 'tour.seen'
  | 'group.member'
  | 'h2h.sent'
  | 'h2h.received'
  | 'follow.any'
  | 'trade.hidden'

/** A key that is missing is not true. */
export type Evidence = Partial<Record<EvidenceKey, boolean>>
