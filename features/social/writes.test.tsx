/*
 * Runs the social write hooks against a real query client, with the API calls they need replaced
 * by stubs that all go through one mock. Each stub passes a short name to `mockAnswer`, so a test
 * picks answers and counts requests by that name. Most tests load the data first and then change
 * the mock, so that what the hooks show next comes from the write and not from a fresh read.
 */
import type { ThreadPage } from '@quorvex/api'
import { makeQueryClient } from '@quorvex/frame/queries'
import { toast } from '@quorvex/ui'
import { notifyManager, type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import {
  useDeleteGroup,
  useGroup,
  useGroupMembers,
  useJoinGroup,
  useLeaveGroup,
  useMyGroups,
  useRemoveMember,
  useSetMemberRole,
  useTransferOwnership,
} from './groups/queries'
import { useHideOrder, useOrderIsHidden } from './sharing/hiding'
import { useReactToComment, useThread } from './talk/queries'

/**
 * Jest lifts the `jest.mock` calls above this line and lets their factories use outer variables
 * only if the names begin with `mock`. The stubs read it when they are called, after it has been
 * assigned.
 */
const mockAnswer = jest.fn()
jest.mock('@quorvex/frame/session', () => ({
  useApi: () => ({ ready: true, authenticated: true }),
}))
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getGroup: () => mockAnswer('group'),
  getMySocialGroups: () => mockAnswer('groups'),
  deleteGroup: () => mockAnswer('delete'),
  leaveGroup: () => mockAnswer('leave'),
  joinGroup: () => mockAnswer('join'),
  getGroupMembers: () => mockAnswer('members'),
  // The three member writes share one name, so a test can let them all through with a single
  // check.
  setGroupMemberRole: () => mockAnswer('member'),
  removeGroupMember: () => mockAnswer('member'),
  transferGroupOwnership: () => mockAnswer('member'),
  getThread: () => mockAnswer('thread'),
  react: () => mockAnswer('react'),
  getHiddenOrders: () => mockAnswer('hidden'),
  setOrderHidden: (_id: string, isHidden: boolean) => mockAnswer(isHidden ? 'hide' : 'show'),
}))

// By default, queries notify components in a timeout, which would run after `act` has ended.
notifyManager.setScheduler(queueMicrotask)

/**
 * The wrapper reads this variable when it renders, so each test gets the client that `beforeEach`
 * has just made.
 */
let queryClient: QueryClient
const withCache = {
  wrapper: ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  ),
}
const callCount = (what: string) => mockAnswer.mock.calls.filter(([call]) => call === what).length

beforeEach(() => {
  // Drops the recorded calls as well as the answers, so `callCount` starts at zero in each test.
  mockAnswer.mockReset()
  jest.spyOn(toast, 'success').mockImplementation(() => undefined)
  queryClient = makeQueryClient()
})
afterEach(() => queryClient.clear())

test('a group is refetched after joining it, but not after deleting it', async () => {
  // One object answers the read and both writes.
  mockAnswer.mockResolvedValue({ group: { group_id: 7 }, group_id: 7 })
  const page = renderHook(
    () => ({ group: useGroup('7'), join: useJoinGroup(), remove: useDeleteGroup(7) }),
    withCache,
  )
  await waitFor(() => expect(page.result.current.group.data).toBeDefined())

  await act(async () => void (await page.result.current.join.mutateAsync('ABCD2345')))
  await waitFor(() => expect(callCount('group')).toBe(2))

  await act(async () => void (await page.result.current.remove.mutateAsync()))
  // Rendering once more gives the hooks a chance to start another fetch. The first load and the
  // one after joining make two, so reading the deleted group would make three.
  page.rerender({})
  expect(callCount('group')).toBe(2)
})

test('leaving a group removes it from the list at once, and joining it again adds it', async () => {
  const [old, other] = [{ group_id: 7 }, { group_id: 8 }]
  mockAnswer.mockResolvedValue({ group: old, groups: [old, other] })
  const page = renderHook(
    () => ({
      group: useGroup('7'),
      groups: useMyGroups().data?.map(({ group_id }) => group_id),
      join: useJoinGroup(),
      leave: useLeaveGroup(7),
    }),
    withCache,
  )
  await waitFor(() => expect(page.result.current.groups).toEqual([7, 8]))

  const isWrite = (call: string) => ['join', 'leave'].includes(call)
  // From here on every read fails and only the writes succeed, so the list can change only through
  // the cache.
  mockAnswer.mockImplementation(async call => {
    if (!isWrite(call)) throw new Error('Down')
    return { group_id: 7 }
  })
  await act(async () => void (await page.result.current.leave.mutateAsync()))
  expect(page.result.current.groups).toEqual([8])
  await act(async () => void (await page.result.current.join.mutateAsync('ABCD2345')))
  // The group returns at the end, not at its old place: [7, 8] becomes [8], then [8, 7].
  expect(page.result.current.groups).toEqual([8, 7])
})

test('changes to a group’s members are shown as soon as the service has accepted them', async () => {
  const read = { members: [1, 2, 3].map(player_id => ({ player_id, role: 'member' })) }
  mockAnswer.mockResolvedValue(read)
  const page = renderHook(
    () => ({
      members: useGroupMembers('7').data?.map(({ player_id, role }) => `${player_id} ${role}`),
      setRole: useSetMemberRole(7),
      remove: useRemoveMember(7),
      transfer: useTransferOwnership(7),
    }),
    withCache,
  )
  await waitFor(() => expect(page.result.current.members).toHaveLength(3))
  // Accepted member writes resolve to undefined, so the new list has to be worked out from the
  // choice alone.
  mockAnswer.mockImplementation(async call => {
    if (call !== 'member') throw new Error('Down')
  })
  const { setRole, remove, transfer } = page.result.current
  await act(async () => void (await setRole.mutateAsync({ playerId: 3, role: 'admin' })))
  await act(async () => void (await remove.mutateAsync(2)))
  expect(page.result.current.members).toEqual(['1 member', '3 admin'])
  // The loaded list has no owner, so the first transfer makes player 1 the owner. The second shows
  // that the previous owner becomes an admin, not a plain member again.
  await act(async () => void (await transfer.mutateAsync(1)))
  await act(async () => void (await transfer.mutateAsync(3)))
  expect(page.result.current.members).toEqual(['1 admin', '3 owner'])
})

test('a like is shown at once, and disappears if the request fails', async () => {
  const thread: ThreadPage = {
    items: [
      { comment_id: '1', author_player_id: 2, body: 'Hello', created_at: '', reaction_count: 4 },
    ],
  }
  mockAnswer.mockResolvedValue(thread)
  const page = renderHook(
    () => ({
      comment: useThread('post', 'player:2').data?.comments[0],
      react: useReactToComment('post', 'player:2'),
    }),
    withCache,
  )
  await waitFor(() => expect(page.result.current.comment).toBeDefined())

  // Keeps the `reject` of the first request sent after this point. Later requests stay pending, so
  // they can't replace the comment either.
  let refuse: ((failure: Error) => void) | undefined
  // Refetches fail too, so the like can't disappear just because of one.
  mockAnswer.mockImplementation(() => new Promise((_, reject) => (refuse = refuse ?? reject)))
  // Uses `mutate`, because awaiting `mutateAsync` would hang until the request is refused below.
  await act(async () => page.result.current.react.mutate({ commentId: '1', isLiked: true }))
  expect(page.result.current.comment).toMatchObject({ viewer_reacted: true, reaction_count: 5 })
  await act(async () => refuse?.(new Error('Down')))
  expect(page.result.current.comment).toEqual(thread.items?.[0])
})

test('hiding a trade takes effect at once, and is undone only if the last request fails', async () => {
  // Holds the writes in the order they are sent, so that the test decides when and how each one
  // ends.
  const ends: { answer: (answer: object) => void; refuse: (failure: Error) => void }[] = []
  mockAnswer.mockImplementation(call =>
    call === 'hidden'
      ? Promise.resolve({ hidden: [] })
      : new Promise((answer, refuse) => ends.push({ answer, refuse })),
  )
  const page = renderHook(() => ({ order: useOrderIsHidden(3), hide: useHideOrder(3) }), withCache)
  await waitFor(() => expect(page.result.current.order.data).toBe(false))
  const shows = (isHidden: boolean) => expect(page.result.current.order.data).toBe(isHidden)
  for (const isHidden of [true, false, true]) {
    await act(async () => page.result.current.hide.mutate(isHidden))
    shows(isHidden)
  }
  await act(async () => ends[0]?.answer({}))
  // This read still answers with an empty list, although the first hide was accepted. The order
  // must stay hidden because of the choices that are still pending.
  await act(() => queryClient.refetchQueries())
  shows(true)
  await act(async () => ends[1]?.answer({}))
  shows(true)
  await act(async () => ends[2]?.refuse(new Error('Down')))
  // The refused choice falls back to the last accepted one, which was to show the order.
  shows(false)
  expect(['hide', 'show'].map(callCount)).toEqual([2, 1])
})
