/** Things that a player may have done already. They decide which tips are useful. */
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

/** A missing key means the same as false. */
export type Evidence = Partial<Record<EvidenceKey, boolean>>
