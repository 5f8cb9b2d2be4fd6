/*
 * Checks the rules for showing a tip, one table row at a time. Each row changes a few
 * circumstances of a case that is eligible and names the verdict it expects. Some rows break two
 * rules at once, which pins the order of the checks as well: a visitor who has also graduated must
 * get "signed-out".
 */
import { eligibility } from './eligibility'
import { type GuidanceItem, YOU_CAN_SELL } from './items'

const NOW = Date.parse('2026-10-20T12:00:00Z')
/**
 * Counts back from the fixed NOW, so the results do not depend on the day the tests run.
 */
const daysAgo = (days: number) => new Date(NOW - days * 24 * 3_600_000).toISOString()

/**
 * YOU_CAN_SELL has no sunset or audience of its own, so both are added here. Its requires and
 * retiredBy stay, and the evidence in the rows relies on them.
 */
const item: GuidanceItem = { ...YOU_CAN_SELL, sunset: '2026-01-01T00:00:00Z', audience: ['trade'] }

const eligible = {
  item,
  authenticated: true,
  evidence: { 'order.filled': true },
  graduated: false,
  items: {},
  now: NOW,
}

/**
 * Neither id is the tested tip's, so the cooldown decides and not "dismissed". The older dismissal
 * only brings the count to two. At exactly 7 days the time passed is no longer less than the
 * cooldown, so the tip shows again.
 */
const twoDismissed = (latest: number) => ({
  'a.tip': { dismissedAt: daysAgo(90) },
  'an.unknown_tip': { dismissedAt: daysAgo(latest) },
})

test.each([
  ['is shown if no rule hides it', {}, 'eligible'],
  ['is hidden from visitors', { authenticated: false, graduated: true }, 'signed-out'],
  [
    'is hidden after all tips were turned off',
    { graduated: true, evidence: { 'position.sold': true } },
    'graduated',
  ],
  [
    'is hidden from players who signed up after its sunset date',
    { accountCreatedAt: '2026-02-01' },
    'sunset',
  ],
  [
    'is shown to players who signed up before its sunset date',
    { accountCreatedAt: '2025-12-01' },
    'eligible',
  ],
  ['is shown if the sign-up date is invalid', { accountCreatedAt: 'soon' }, 'eligible'],
  [
    'that is both retired and dismissed counts as retired',
    {
      evidence: { 'order.filled': true, 'position.sold': true },
      items: { [item.id]: { dismissedAt: daysAgo(1) } },
    },
    'retired',
  ],
  [
    'is never shown again after it was dismissed',
    { items: { [item.id]: { dismissedAt: daysAgo(90) } } },
    'dismissed',
  ],
  ['is shown a third time', { items: { [item.id]: { seen: 2 } } }, 'eligible'],
  ['is not shown a fourth time', { items: { [item.id]: { seen: 3 } } }, 'impression-cap'],
  ['is hidden until the player has done what it requires', { evidence: {} }, 'requires'],
  ['is hidden from players outside its audience', { intent: 'social' as const }, 'audience'],
  ['is hidden for a week after two tips were dismissed', { items: twoDismissed(6) }, 'cooldown'],
  ['is shown again a week after two tips were dismissed', { items: twoDismissed(7) }, 'eligible'],
  [
    'is hidden if two new ones were shown since the app started',
    { newPrimersThisSession: 2 },
    'session-cap',
  ],
  [
    'stays visible if it is one of the two shown since the app started',
    { newPrimersThisSession: 2, shownThisSession: new Set([item.id]) },
    'eligible',
  ],
])('a tip %s', (_promise, circumstances, verdict) => {
  // The spread is shallow: a row's evidence or items replace the whole default object, so a row
  // that still needs 'order.filled' has to repeat it.
  expect(eligibility({ ...eligible, ...circumstances })).toBe(verdict)
})
