import {
  attachGroupEngagement,
  createGroup,
  deleteGroup,
  type GroupChange,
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
  UnansweredError,
  updateGroup,
} from '@quorvex/api'
import { useAccountQuery, useViewerKey } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query'
import { markStale } from '../socialKeys'
import { SHARING_KEY } from './sharing'

export const groupKeys = {
  all: ['groups'] as const,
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
const SHORTEST_CODE = 4
const SHORTEST_SEARCH = 2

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

export function useGroupEngagements(id: Id | undefined) {
  return useAccountQuery({
    queryKey: groupKeys.engagements(id),
    queryFn: () => getGroupEngagements(id ?? ''),
    select: answer => answer.engagements ?? [],
    enabled: Boolean(id),
    meta: SILENT,
  })
}

/** As codes are stored, however they were typed or spelled in a link. */
export function normaliseCode(code: string): string {
  return code.trim().toUpperCase()
}

export function isWholeCode(code: string): boolean {
  return normaliseCode(code).length >= SHORTEST_CODE
}

/** The group that an invite leads to. It fails at the first answer: asking again finds no more. */
export function useGroupByCode(code: string) {
  const { ready } = useApi()
  const normalised = normaliseCode(code)
  return useQuery({
    queryKey: useViewerKey(groupKeys.byCode(normalised)),
    queryFn: () => getGroupByCode(normalised),
    select: answer => answer.group,
    enabled: ready && isWholeCode(code),
    retry: false,
    meta: SILENT,
  })
}

export function usePlayerDirectorySearch(text: string, enabled: boolean) {
  const sought = text.trim()
  return useAccountQuery({
    queryKey: ['players', 'search', sought],
    queryFn: () => searchPlayersByValue(sought, 0),
    select: answer => answer.players ?? [],
    enabled: enabled && sought.length >= SHORTEST_SEARCH,
    staleTime: 60_000,
    meta: SILENT,
  })
}

/** People the player knows: followed, in a group with them, or met in trades. */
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

export function useCreateGroup() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: async (group: NewGroup) => {
      const before = queryClient.getQueryData<MyGroups>(groupKeys.mine)?.groups
      try {
        return await createGroup(group)
      } catch (error) {
        const made =
          before && error instanceof UnansweredError && (await findMade(group.name, before))
        if (made) return { group: made }
        throw error
      }
    },
    // Also after a failure: a group whose answer was lost may be there.
    onSettled: () => groupsChanged(queryClient),
    meta: { success: 'Group created', errorTitle: 'Could not create that group' },
  })
}

type NewGroup = Parameters<typeof createGroup>[0]
type MyGroups = Awaited<ReturnType<typeof getMySocialGroups>>

/** The group that was made although its answer was lost: made once more, there would be two. */
async function findMade(name: string, before: SocialGroup[]): Promise<SocialGroup | undefined> {
  const known = new Set(before.map(({ group_id }) => String(group_id)))
  const { groups = [] } = await getMySocialGroups().catch((): MyGroups => ({}))
  return groups.find(
    group => group.name === name && group.role === 'owner' && !known.has(String(group.group_id)),
  )
}

export function useJoinGroup() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (code: string) => joinGroup(code),
    // Whoever looked at the group before joining has it in the cache as a stranger's.
    onSuccess: ({ group_id }) => groupsChanged(queryClient, group_id),
    meta: { success: 'You are in', errorTitle: 'Could not join that group' },
  })
}

export function useLeaveGroup(id: Id) {
  return useFarewell(id, leaveGroup, {
    success: 'You left the group',
    errorTitle: 'Could not leave',
  })
}

export function useUpdateGroup(id: Id) {
  return useGroupWrite(id, (change: GroupChange) => updateGroup(id, change), {
    success: 'Saved',
    errorTitle: 'Could not save that',
  })
}

export function useDeleteGroup(id: Id) {
  return useFarewell(id, deleteGroup, {
    success: 'Group deleted',
    errorTitle: 'Could not delete that group',
  })
}

export function useSetMemberRole(id: Id) {
  type Change = { playerId: Id; role: Exclude<GroupRole, 'owner'> }
  return useGroupWrite(id, ({ playerId, role }: Change) => setGroupMemberRole(id, playerId, role), {
    success: 'Role updated',
    errorTitle: 'Could not change that role',
  })
}

export function useRemoveMember(id: Id) {
  return useGroupWrite(id, (playerId: Id) => removeGroupMember(id, playerId), {
    success: 'Removed',
    errorTitle: 'Could not remove them',
  })
}

export function useTransferOwnership(id: Id) {
  return useGroupWrite(id, (playerId: Id) => transferGroupOwnership(id, playerId), {
    success: 'Ownership transferred',
    errorTitle: 'Could not transfer ownership',
  })
}

/** Adds a contest to the group by its key. */
export function useAttachEngagement(id: Id) {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (engagementKey: string) => attachGroupEngagement(id, engagementKey),
    onSuccess: () => markStale(queryClient, [groupKeys.engagements(id), groupKeys.standings(id)]),
    meta: { success: 'Added to the group', errorTitle: 'Could not add that contest' },
  })
}

/** After it the group is closed to the player. */
function useFarewell(
  id: Id,
  send: (id: Id) => Promise<unknown>,
  meta: { success: string; errorTitle: string },
) {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: () => send(id),
    onSuccess: () => {
      // The page still shows the group until it has gone. Read again, it would tell of a failure.
      for (const queryKey of ofGroup(id)) {
        void queryClient.invalidateQueries({ queryKey, refetchType: 'none' })
      }
    },
    onSettled: () => groupsChanged(queryClient),
    meta,
  })
}

function useGroupWrite<Change = void>(
  id: Id,
  send: (change: Change) => Promise<unknown>,
  meta: { success: string; errorTitle: string },
) {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: send,
    // A refusal often means that the group has changed since it was read.
    onSettled: () => groupsChanged(queryClient, id),
    meta,
  })
}

/** Reads all that the group's page shows anew. */
export function useRefreshGroup(id: Id) {
  const queryClient = useQueryClient()
  const shown = [...ofGroup(id), groupKeys.standings(id), groupKeys.engagements(id)]
  return () => Promise.all(shown.map(queryKey => queryClient.invalidateQueries({ queryKey })))
}

function groupsChanged(queryClient: QueryClient, id?: Id) {
  const changed = id === undefined ? [] : ofGroup(id)
  markStale(queryClient, [groupKeys.mine, SHARING_KEY, ...changed])
}

function ofGroup(id: Id) {
  return [groupKeys.one(id), groupKeys.members(id)]
}
