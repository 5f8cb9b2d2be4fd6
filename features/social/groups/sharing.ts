import { getPrivacyGroups, type Id, setGroupShareActivity } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'
import { markStale, socialKeys } from '../socialKeys'

export const SHARING_KEY = ['social', 'privacy', 'groups'] as const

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
  const queryClient = useQueryClient()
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
    onSuccess: () =>
      markStale(queryClient, [SHARING_KEY, socialKeys.networks, socialKeys.networkSummaries]),
    meta: { success: 'Saved', errorTitle: 'Could not change that' },
  })
}
