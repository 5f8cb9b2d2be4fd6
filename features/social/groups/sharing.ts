import { getPrivacyGroups, type Id, setGroupShareActivity } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'

/** The player's groups, and which of them see what the player trades. */
export function useSharingGroups() {
  return useAccountQuery({
    queryKey: ['social', 'privacy', 'groups'],
    queryFn: getPrivacyGroups,
    select: answer => answer.groups ?? [],
    staleTime: 60_000,
    meta: { silent: true },
  })
}

export function useShareWithGroup() {
  return useWrite({
    mutationFn: ({ group_id, shares }: { group_id: Id; shares: boolean }) =>
      sendOrFind(
        () => setGroupShareActivity(group_id, shares),
        async () => {
          const { groups = [] } = await getPrivacyGroups()
          return groups.find(each => each.group_id === group_id && each.share_activity === shares)
        },
      ),
    repeats: true,
    meta: { changes: 'sharing', success: 'Saved', errorTitle: 'Could not change that' },
  })
}
