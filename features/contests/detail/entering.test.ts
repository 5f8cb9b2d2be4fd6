/*
 * Checks what `entering` answers about leaving, playing and joining. One table varies the lock
 * time and the clock for a player who is in; the other varies how full a squares board is and
 * whether the player has an entry.
 */
import type { EngagementDetail, EngagementRecord } from '@quorvex/api'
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

// The third value is in milliseconds from START: -1 is just before the lock and 0 is the exact
// moment of it.
test.each([
  ['before any pick', undefined, 0, true],
  ['until a picked game starts', START, -1, true],
  ['no more once it has', START, 0, false],
])('an entrant of a pick’em can leave: %s', (_when, locksAt, after, expected) => {
  expect(entering(contest(locksAt), Date.parse(START) + after).canLeave).toBe(expected)
})

/**
 * The count is below the capacity, so only `is_full` marks this board as full.
 */
const full = { capacity: 2, participant_count: 1, is_full: true }
const mine = { my_entry: { status: 'active' as const } }

test.each<[string, Partial<EngagementRecord>, object]>([
  ['a newcomer plays', { capacity: 2, participant_count: 1 }, { canPlay: true, canJoin: false }],
  ['a newcomer is told that it is full', full, { canPlay: false, canJoin: true }],
  ['who is in plays on', { ...full, ...mine }, { canPlay: true, canJoin: false }],
])('on a board that takes nobody in beforehand %s', (_who, record, expected) => {
  const engagement = {
    engagement_key: 'squares:8',
    engagement_type: 'squares',
    title: 'Squares',
    status: 'open',
    ...record,
  } as const
  const contest: EngagementDetail<'squares'> = { engagement, detail: {} }
  expect(entering(contest as EngagementDetail, 0)).toMatchObject(expected)
})
