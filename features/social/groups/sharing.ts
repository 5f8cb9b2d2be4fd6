import { getPrivacyGroups, type Id, setGroupShareActivity } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { useChoice } from '@quorvex/frame/writes'

const SHARING_KEY = ['social', 'privacy', 'groups'] as const

/** The player's groups, and which of them see what the player trades. */
export function useSharingGroups() {
  return useAccountQuery({
    queryKey: SHARING_KEY,
    queryFn: getPrivacyGroups,
    select: answer => answer.groups ?? [],
    staleTime: 60_000,
    meta: { silent: true },
  })
}

export function useShareWithGroup() {
  return useChoice({
    queryKey: SHARING_KEY,
    read: getPrivacyGroups,
    send: ({ group_id, shares }: { group_id: Id; shares: boolean }) =>
      setGroupShareActivity(group_id, shares),
    apply: ({ groups = [] }, { group_id, shares }) => ({
      groups: groups.map(group =>
        group.group_id === group_id ? { ...group, share_activity: shares } : group,
      ),
    }),
    itemOf: ({ group_id }) => group_id,
    changes: 'sharing',
    meta: { success: 'Saved', errorTitle: 'Could not change that' },
  })
}
