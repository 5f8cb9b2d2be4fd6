/*
 * Holds the primer on head-to-head challenges as plain data: its texts, its priority, and the ids
 * in `retiredBy` that go with it.
 */
import type { GuidanceItem } from '@quorvex/features/guidance'

export const H2H_IS_DIRECTED: GuidanceItem = {
  id: 'h2h.is_directed',
  kind: 'primer',
  version: 1,
  priority: 75,
  title: 'This goes to one player instead of the book.',
  body: 'They can accept or decline until it expires, and nobody else can take it. If they accept, it is a normal position for both of you — though a head-to-head cannot be sold back early.',
  retiredBy: ['h2h.sent', 'h2h.received'],
  learnMore: 'h2h',
}
