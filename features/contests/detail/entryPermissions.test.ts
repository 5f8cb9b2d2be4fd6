/*
 * Checks `entryPermissions` by contest type, contest status and the player's entry status. The
 * first table covers contests without capacity figures and compares the granted actions as one
 * string; the second covers full contests and compares only the listed fields.
 */
import type { EngagementEntry, EngagementRecord, EngagementType } from '@quorvex/api'
import { entryPermissions } from './entryPermissions'

type Entry = EngagementEntry['status']

// An entry with status 'left' counts like no entry, so the player can join again. 'relay' is cast
// because it isn't an `EngagementType`; it stands for a contest without a known kind, which grants
// nothing.
test.each<[EngagementRecord['engagement_type'], EngagementRecord['status'], Entry, string]>([
  ['competition', 'open', undefined, 'join'],
  ['competition', 'open', 'left', 'join'],
  ['competition', 'open', 'active', 'play, leave'],
  ['competition', 'locked', 'active', 'play'],
  ['competition', 'locked', undefined, ''],
  ['bracket', 'open', undefined, 'join'],
  ['bracket', 'open', 'active', 'play'],
  ['squares', 'open', undefined, 'play'],
  ['squares', 'locked', 'active', 'play'],
  ['flash', 'open', 'active', 'play'],
  ['flash', 'settled', 'active', ''],
  ['relay' as EngagementType, 'open', undefined, ''],
])(
  'in a %s contest with status %s, a player with entry status %s can [%s]',
  (engagement_type, status, entry, expected) => {
    const { canPlay, canJoin, canLeave } = entryPermissions({
      engagement_key: `${engagement_type}:1`,
      engagement_type,
      title: 'Pool',
      status,
      my_entry: entry && { status: entry },
    })
    // The order here fixes the order in the expected strings: 'play, leave', not 'leave, play'.
    const can = [canPlay && 'play', canJoin && 'join', canLeave && 'leave']
    expect(can.filter(Boolean).join(', ')).toBe(expected)
  },
)

test.each<[EngagementType, Entry, object]>([
  ['competition', undefined, { isShutOut: true, canJoin: false }],
  ['flash', 'left', { isShutOut: true, canPlay: false }],
  ['flash', 'active', { isShutOut: false, canPlay: true }],
])(
  'in a full %s contest, a player with entry status %s gets %j',
  (engagement_type, entry, expected) => {
    const contest = { engagement_key: `${engagement_type}:1`, engagement_type, title: 'Pool' }
    // Two participants for two places make the contest full.
    const places = { status: 'open', capacity: 2, participant_count: 2 } as const
    const my_entry = entry && { status: entry }
    expect(entryPermissions({ ...contest, ...places, my_entry })).toMatchObject(expected)
  },
)
