import {
  attachGroupEngagement,
  createGroup,
  deleteGroup,
  type GroupChange,
  type GroupMember,
  type GroupRole,
  getGroup,
  getGroupByCode,
  getGroupEngagements,
  getGroupMembers,
  getGroupStandings,
  getMySocialGroups,
  type Id,
  joinGroup,
  leaveGroup,
  removeGroupMember,
  type SocialGroup,
  searchPlayersByValue,
  setGroupMemberRole,
  suggestPeople,
  transferGroupOwnership,
  updateGroup,
} from '@quorvex/api'
import { patchQuery, resetEmptyLists } from '@quorvex/frame/freshness'
import { useAccountQuery, useViewerKey } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import { useQuery, useQueryClient } from '@tanstack/react-query'

const groupKeys = {
  mine: ['groups', 'mine'] as const,
  one: (id: Id = '') => ['groups', 'one', String(id)] as const,
  members: (id: Id = '') => ['groups', 'members', String(id)] as const,
  standings: (id: Id = '') => ['groups', 'standings', String(id)] as const,
  engagements: (id: Id = '') => ['groups', 'engagements', String(id)] as const,
  byCode: (code: string) => ['groups', 'code', code.toUpperCase()] as const,
  people: (text: string, excludedGroup: Id = '') =>
    ['groups', 'people', text, String(excludedGroup)] as const,
}

const SILENT = { silent: true }
const MIN_CODE_LENGTH = 4
const MIN_SEARCH_LENGTH = 2

export function useMyGroups() {
  return useAccountQuery({
    queryKey: groupKeys.mine,
    queryFn: getMySocialGroups,
    select: answer => answer.groups ?? [],
    staleTime: 30_000,
    meta: SILENT,
  })
}

export function useGroup(id: Id | undefined) {
  const { ready } = useApi()
  return useQuery({
    queryKey: useViewerKey(groupKeys.one(id)),
    queryFn: () => getGroup(id ?? ''),
    select: answer => answer.group,
    enabled: ready && Boolean(id),
  })
}

export function useGroupMembers(id: Id | undefined) {
  return useAccountQuery({
    queryKey: groupKeys.members(id),
    queryFn: () => getGroupMembers(id ?? ''),
    select: answer => answer.members ?? [],
    enabled: Boolean(id),
    meta: SILENT,
  })
}

export function useGroupStandings(id: Id | undefined, enabled = true) {
  return useAccountQuery({
    queryKey: groupKeys.standings(id),
    queryFn: () => getGroupStandings(id ?? ''),
    enabled: enabled && Boolean(id),
    staleTime: 60_000,
    meta: SILENT,
  })
}

export function useGroupEngagements(id: Id | undefined, enabled = true) {
  return useAccountQuery({
    queryKey: groupKeys.engagements(id),
    queryFn: () => getGroupEngagements(id ?? ''),
    select: answer => answer.engagements ?? [],
    enabled: enabled && Boolean(id),
    meta: SILENT,
  })
}

/** Converts a code that was typed or came with a link to the format in which codes are stored. */
export function normaliseCode(code: string): string {
  return code.trim().toUpperCase()
}

export function isCompleteCode(code: string): boolean {
  return normaliseCode(code).length >= MIN_CODE_LENGTH
}

/** The group of an invitation code. Not retried, because a wrong code stays wrong. */
export function useGroupByCode(code: string) {
  const { ready } = useApi()
  const normalised = normaliseCode(code)
  return useQuery({
    queryKey: useViewerKey(groupKeys.byCode(normalised)),
    queryFn: () => getGroupByCode(normalised),
    select: answer => answer.group,
    enabled: ready && isCompleteCode(code),
    retry: false,
    meta: SILENT,
  })
}

export function usePlayerDirectorySearch(text: string, enabled: boolean) {
  const searchText = text.trim()
  return useAccountQuery({
    queryKey: ['players', 'search', searchText],
    queryFn: () => searchPlayersByValue(searchText, 0),
    select: answer => answer.players ?? [],
    enabled: enabled && searchText.length >= MIN_SEARCH_LENGTH,
    staleTime: 60_000,
    meta: SILENT,
  })
}

/** People whom the player knows: they follow them, share a group with them or have interacted with them. */
export function useSuggestedPeople(text: string, excludedGroup?: Id) {
  return useAccountQuery({
    queryKey: groupKeys.people(text, excludedGroup),
    queryFn: () =>
      suggestPeople({
        q: text || undefined,
        exclude_group_id: excludedGroup || undefined,
        limit: 20,
      }),
    select: answer => answer.people ?? [],
    staleTime: 60_000,
    meta: SILENT,
  })
}

/** Where players can see whether a request without a response was successful. Part of the message about it. */
const SHOWN_AMONG_GROUPS = 'at your groups'

type NewGroup = Parameters<typeof createGroup>[0]

export function useCreateGroup() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (group: NewGroup) => createGroup(group),
    onSuccess: ({ group }) => {
      if (group) patchQuery<MyGroups>(queryClient, groupKeys.mine, mine => withGroup(mine, group))
    },
    shownIn: SHOWN_AMONG_GROUPS,
    meta: { changes: 'group', success: 'Group created', errorTitle: 'Could not create that group' },
  })
}

type MyGroups = Awaited<ReturnType<typeof getMySocialGroups>>

/** Adds a group to the list. By default, the player owns it and is its only member. */
function withGroup(mine: MyGroups, added: SocialGroup): MyGroups {
  const { groups = [] } = withoutGroup(mine, added.group_id)
  return { groups: [...groups, { role: 'owner', member_count: 1, ...added }] }
}

function withoutGroup({ groups = [] }: MyGroups, id: Id): MyGroups {
  return { groups: groups.filter(({ group_id }) => String(group_id) !== String(id)) }
}

/** Joining and leaving share this key, so that nobody can join while a request to leave is pending. */
const useMembershipKey = () => useWriteKey(groupKeys.mine)

export function useJoinGroup() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationKey: useMembershipKey(),
    mutationFn: (code: string) => joinGroup(code),
    onSuccess: ({ group_id }) => {
      // The cached group may still say that the player has left. Everyone who joins again is a plain member.
      patchQuery<OneGroup>(queryClient, groupKeys.one(group_id), ({ group }) => ({
        group: { ...group, viewer_role: group.viewer_role || 'member' },
      }))
      const known = queryClient.getQueryData<OneGroup>(groupKeys.one(group_id))?.group
      if (known) {
        const joined = { ...known, role: 'member' as const }
        patchQuery<MyGroups>(queryClient, groupKeys.mine, mine => withGroup(mine, joined))
      }
      // Usually only the group's id is known here, which isn't enough to add the group to the
      // list. If the cached list is empty, reset it. Otherwise the page would say that the player
      // has no groups until the refetch.
      resetEmptyLists(queryClient, groupKeys.mine)
    },
    shownIn: SHOWN_AMONG_GROUPS,
    meta: { changes: 'group', success: 'You are in', errorTitle: 'Could not join that group' },
  })
}

export function useLeaveGroup(id: Id) {
  return useExitGroup(id, () => leaveGroup(id), {
    success: 'You left the group',
    errorTitle: 'Could not leave',
  })
}

/** Changes the group's name, description or settings. */
export function useUpdateGroup(id: Id) {
  const patch = usePatchGroup(id)
  return useWrite({
    mutationFn: (change: GroupChange) => updateGroup(id, change),
    itemOf: change => [id, ...Object.keys(change)],
    onSuccess: (_answer, change) => patch(change),
    meta: { changes: 'group', success: 'Saved', errorTitle: 'Could not save that' },
  })
}

export function useDeleteGroup(id: Id) {
  return useExitGroup(id, () => deleteGroup(id), {
    success: 'Group deleted',
    errorTitle: 'Could not delete that group',
  })
}

export function useSetMemberRole(id: Id) {
  type Change = { playerId: Id; role: Exclude<GroupRole, 'owner'> }
  return useMemberWrite(
    id,
    ({ playerId, role }: Change) => setGroupMemberRole(id, playerId, role),
    ({ playerId }) => playerId,
    (members, { playerId, role }) => withRole(members, playerId, role),
    { success: 'Role updated', errorTitle: 'Could not change that role' },
  )
}

export function useRemoveMember(id: Id) {
  return useMemberWrite(
    id,
    (playerId: Id) => removeGroupMember(id, playerId),
    playerId => playerId,
    (members, playerId) =>
      members.filter(({ player_id }) => String(player_id) !== String(playerId)),
    { success: 'Removed', errorTitle: 'Could not remove them' },
  )
}

export function useTransferOwnership(id: Id) {
  const patch = usePatchGroup(id)
  return useMemberWrite(
    id,
    async (playerId: Id) => {
      await transferGroupOwnership(id, playerId)
      patch({ viewer_role: 'admin' })
    },
    playerId => playerId,
    (members, playerId) => {
      const previousOwner = members.find(({ role }) => role === 'owner')?.player_id ?? ''
      return withRole(withRole(members, previousOwner, 'admin'), playerId, 'owner')
    },
    { success: 'Ownership transferred', errorTitle: 'Could not transfer ownership' },
  )
}

/** Adds a contest to the group by its key. */
export function useAttachEngagement(id: Id) {
  return useWrite({
    mutationFn: (engagementKey: string) => attachGroupEngagement(id, engagementKey),
    itemOf: () => id,
    mutationKey: useWriteKey(groupKeys.engagements(id)),
    meta: {
      changes: 'groupContest',
      success: 'Added to the group',
      errorTitle: 'Could not add that contest',
    },
  })
}

/** For leaving and deleting a group, after which the player has no access to it. */
function useExitGroup(
  id: Id,
  send: () => Promise<unknown>,
  meta: { success: string; errorTitle: string },
) {
  const queryClient = useQueryClient()
  const patch = usePatchGroup(id)
  return useWrite({
    mutationFn: send,
    // Starts with the key of `useJoinGroup`, so that joining waits for this. The id keeps the groups apart.
    mutationKey: [...useMembershipKey(), String(id)],
    onSuccess: () => {
      // Update the cached group, so that its page says that the player isn't in it. A refetch would fail.
      patch({ viewer_role: null })
      patchQuery<MyGroups>(queryClient, groupKeys.mine, mine => withoutGroup(mine, id))
      for (const queryKey of groupPageKeys(id)) {
        void queryClient.invalidateQueries({ queryKey, refetchType: 'none' })
      }
    },
    meta: { ...meta, changes: 'groupExit' },
  })
}

type OneGroup = Awaited<ReturnType<typeof getGroup>>

/** Applies a change to the cached group once the service has accepted it, without waiting for the refetch. */
function usePatchGroup(id: Id) {
  const queryClient = useQueryClient()
  return (change: Partial<SocialGroup>) =>
    patchQuery<OneGroup>(queryClient, groupKeys.one(id), ({ group }) => ({
      group: { ...group, ...change },
    }))
}

function withRole(members: GroupMember[], playerId: Id, role: GroupRole): GroupMember[] {
  return members.map(member =>
    String(member.player_id) === String(playerId) ? { ...member, role } : member,
  )
}

type MemberList = Awaited<ReturnType<typeof getGroupMembers>>

/** Changes to the same member are sent one after the other. Those to other members don't wait for them. */
function useMemberWrite<Change>(
  id: Id,
  send: (change: Change) => Promise<unknown>,
  memberOf: (change: Change) => Id,
  /** Returns the members after the change. */
  applyChange: (members: GroupMember[], change: Change) => GroupMember[],
  meta: { success: string; errorTitle: string },
) {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: send,
    itemOf: memberOf,
    onSuccess: (_answer, change) =>
      patchQuery<MemberList>(queryClient, groupKeys.members(id), ({ members = [] }) => ({
        members: applyChange(members, change),
      })),
    meta: { ...meta, changes: 'group' },
  })
}

/** Refetches everything that the group's page shows. */
export function useRefreshGroup(id: Id) {
  const queryClient = useQueryClient()
  const shown = [...groupPageKeys(id), groupKeys.standings(id), groupKeys.engagements(id)]
  return () => Promise.all(shown.map(queryKey => queryClient.invalidateQueries({ queryKey })))
}

function groupPageKeys(id: Id) {
  return [groupKeys.one(id), groupKeys.members(id)]
}
