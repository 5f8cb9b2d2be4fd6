/*
 * Reads and changes, group by group, whether a group's members can see the player's trades. The
 * list overlays the choices that are still pending on the cached answer, and the write hook
 * applies a new choice with the same function, so both sides agree on what a choice does.
 */
import { getPrivacyGroups, type Id, setGroupShareActivity } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { usePendingWrites } from '@quorvex/frame/writes'
import { useOptimisticChoice } from '../useOptimisticChoice'

const SHARING_KEY = ['social', 'privacy', 'groups'] as const

type Sharing = Awaited<ReturnType<typeof getPrivacyGroups>>
type Choice = { group_id: Id; shares: boolean }

/** The player's groups, each with whether its members can see the player's trades. */
export function useSharingGroups() {
  const unanswered = usePendingWrites<Choice>(SHARING_KEY)
  return useAccountQuery({
    queryKey: SHARING_KEY,
    queryFn: getPrivacyGroups,
    // Choices are folded in from first to last, so of two for one group the later wins.
    select: answer => unanswered.reduce(withChoice, answer).groups ?? [],
    staleTime: 60_000,
    meta: { silent: true },
  })
}

export function useShareWithGroup() {
  return useOptimisticChoice({
    mutationFn: ({ group_id, shares }: Choice) => setGroupShareActivity(group_id, shares),
    itemOf: ({ group_id }) => group_id,
    queryKey: SHARING_KEY,
    applyChoice: withChoice,
    meta: { changes: 'sharing', success: 'Saved', errorTitle: 'Could not change that' },
  })
}

function withChoice(sharing: Sharing, { group_id, shares }: Choice): Sharing {
  // A choice for a group that isn't listed changes nothing.
  const groups = sharing.groups?.map(group =>
    group.group_id === group_id ? { ...group, share_activity: shares } : group,
  )
  return { ...sharing, groups }
}
