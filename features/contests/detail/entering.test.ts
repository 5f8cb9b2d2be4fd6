import type { EngagementDetail } from '@quorvex/api'
import { entering } from './entering'

const START = '2030-01-01T18:00:00Z'

const contest = (picks_lock_at?: string): EngagementDetail<'competition'> => ({
  engagement: {
    engagement_key: 'competition:1',
    engagement_type: 'competition',
    title: 'Pool',
    status: 'open',
    my_entry: { status: 'active' },
  },
  detail: { picks_lock_at },
})

test.each([
  ['before any pick', undefined, 0, true],
  ['until a picked game starts', START, -1, true],
  ['no more once it has', START, 0, false],
])('an entrant of a pick’em can leave: %s', (_when, locksAt, after, expected) => {
  expect(entering(contest(locksAt), Date.parse(START) + after).canLeave).toBe(expected)
})
