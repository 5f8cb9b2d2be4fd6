import { getPrivacyGroups, type Id, setGroupShareActivity } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'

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
  return useWrite({
    mutationFn: ({ group_id, shares }: { group_id: Id; shares: boolean }) =>
      setGroupShareActivity(group_id, shares),
    itemOf: ({ group_id }) => group_id,
    meta: { changes: 'sharing', success: 'Saved', errorTitle: 'Could not change that' },
  })
}
