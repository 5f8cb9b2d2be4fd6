import { eligibility } from './eligibility'
import { type GuidanceItem, YOU_CAN_SELL } from './items'

const NOW = Date.parse('2026-10-20T12:00:00Z')
const daysAgo = (days: number) => new Date(NOW - days * 24 * 3_600_000).toISOString()

const item: GuidanceItem = { ...YOU_CAN_SELL, sunset: '2026-01-01T00:00:00Z', audience: ['trade'] }

const eligible = {
  item,
  authenticated: true,
  evidence: { 'order.filled': true },
  graduated: false,
  items: {},
  now: NOW,
}

const twoDismissed = (latest: number) => ({
  'a.tip': { dismissedAt: daysAgo(90) },
  'an.unknown_tip': { dismissedAt: daysAgo(latest) },
})

test.each([
  ['shows what nothing withholds', {}, 'eligible'],
  ['needs a player', { authenticated: false, graduated: true }, 'signed-out'],
  ['is over for graduates', { graduated: true, evidence: { 'position.sold': true } }, 'graduated'],
  ['spares players who joined after its sunset', { accountCreatedAt: '2026-02-01' }, 'sunset'],
  ['still speaks to those who joined before', { accountCreatedAt: '2025-12-01' }, 'eligible'],
  ['ignores a date that is none', { accountCreatedAt: 'soon' }, 'eligible'],
  [
    'names retirement before a dismissal',
    {
      evidence: { 'order.filled': true, 'position.sold': true },
      items: { [item.id]: { dismissedAt: daysAgo(1) } },
    },
    'retired',
  ],
  [
    'stays away once dismissed',
    { items: { [item.id]: { dismissedAt: daysAgo(90) } } },
    'dismissed',
  ],
  ['shows a third time', { items: { [item.id]: { seen: 2 } } }, 'eligible'],
  ['never a fourth', { items: { [item.id]: { seen: 3 } } }, 'impression-cap'],
  ['waits for its occasion', { evidence: {} }, 'requires'],
  ['knows its audience', { intent: 'social' as const }, 'audience'],
  ['rests for a week after two dismissals', { items: twoDismissed(6) }, 'cooldown'],
  ['comes back after that week', { items: twoDismissed(7) }, 'eligible'],
  ['leaves it at two new tips', { newPrimersThisSession: 2 }, 'session-cap'],
  [
    'keeps the two that are shown',
    { newPrimersThisSession: 2, shownThisSession: new Set([item.id]) },
    'eligible',
  ],
])('a tip %s', (_promise, circumstances, verdict) => {
  expect(eligibility({ ...eligible, ...circumstances })).toBe(verdict)
})
