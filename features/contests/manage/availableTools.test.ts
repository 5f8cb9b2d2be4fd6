/*
 * Checks `availableTools` as a table of contest type, status and detail against the tools expected
 * to be offered, then checks separately that capacity limits invitations. No rendering is
 * involved, since the function depends only on the contest it is given.
 */
import type { EngagementDetail, EngagementRecord, EngagementType } from '@quorvex/api'
import { availableTools } from './availableTools'

/**
 * Only the calcutta rows have an `auction_status`. The other rows pass an empty detail, which
 * keeps both auction tools off.
 */
const WAITING = { auction_status: 'scheduled' }
const RUNNING = { auction_status: 'in_progress' }
const CLOSED = { auction_status: '' }

// The last column lists tools in the order of the keys that `availableTools` returns, so
// reordering those keys breaks rows with two tools, such as 'invite, grade'.
test.each<[EngagementType, EngagementRecord['status'], object, string]>([
  ['competition', 'draft', {}, 'activate'],
  ['competition', 'open', {}, 'invite'],
  ['competition', 'locked', {}, 'grade'],
  ['competition', 'settled', {}, ''],
  ['bracket', 'locked', {}, 'grade'],
  ['flash', 'cancelled', {}, ''],
  ['poll', 'draft', {}, 'activate'],
  ['poll', 'open', {}, 'invite, grade'],
  ['poll', 'paused', {}, ''],
  ['squares', 'draft', {}, 'activate'],
  ['squares', 'open', {}, 'invite, closeBoard'],
  ['squares', 'locked', {}, ''],
  ['calcutta', 'draft', WAITING, 'activate'],
  ['calcutta', 'open', WAITING, 'invite, startAuction'],
  ['calcutta', 'open', RUNNING, 'invite, closeAuction'],
  ['calcutta', 'locked', CLOSED, 'grade'],
  ['calcutta', 'cancelled', WAITING, ''],
])(
  'the organiser of a %s contest with status %s and detail %j has the tools [%s]',
  (engagement_type, status, detail, tools) => {
    const engagement = {
      engagement_key: `${engagement_type}:8`,
      engagement_type,
      title: 'Ours',
      status,
    }
    const offered = availableTools({ engagement, detail } as EngagementDetail)
    // Returning an empty array makes `flatMap` drop a tool that isn't offered, so a contest
    // without tools gives an empty string.
    const names = Object.entries(offered).flatMap(([tool, isOffered]) => (isOffered ? tool : []))
    expect(names.join(', ')).toBe(tools)
  },
)

test('nobody can be invited to a full contest', () => {
  const engagement = {
    engagement_key: 'squares:8',
    engagement_type: 'squares',
    title: 'Ours',
    status: 'open',
    capacity: 2,
  } as const
  const isInviting = (participant_count: number) =>
    availableTools({ engagement: { ...engagement, participant_count }, detail: {} }).invite
  // With a capacity of 2, one participant leaves a place free and two fill the contest.
  expect([1, 2].map(isInviting)).toEqual([true, false])
})
