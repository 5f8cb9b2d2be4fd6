import {
  type EngagementDetail,
  type EngagementInvite,
  type EngagementRecord,
  type Id,
  type JoinOptions,
  joinEngagement,
  leaveEngagement,
  resolveEngagementCode,
  respondToEngagementInvite,
} from '@quorvex/api'
import type { Payment } from '@quorvex/exchange/payments'
import { patchQuery } from '@quorvex/frame/freshness'
import { BALANCES } from '@quorvex/frame/player'
import { usePendingWrites, useWrite } from '@quorvex/frame/writes'
import type { QueryClient } from '@tanstack/react-query'
import { engagementKeys } from './queries'
import { useContestKey, useContestWrite } from './useContestWrite'

type JoinRequest = {
  engagement_key: string
  options?: Omit<JoinOptions, 'promo_balance'>
  payment: Payment
}

/**
 * The mutation key of everything that changes the player's entry: joining and leaving, and adding or
 * withdrawing a bracket. While one of these is pending, the buttons of all are disabled.
 */
export const useEntryKey = (key: string) => useContestKey(key, 'entry')

/** Whether the player's entry is being changed. Until that ends, cached data may show the previous state. */
export function useIsEntryPending(key: string): boolean {
  return usePendingWrites([...engagementKeys.detail(key), 'entry']).length > 0
}

/** `onJoined` runs even if the player has left the page meanwhile. */
export function useJoinEngagement(key: string, onJoined?: () => void) {
  return useContestWrite({
    mutationKey: useEntryKey(key),
    send: ({ engagement_key, options, payment }: JoinRequest) =>
      joinEngagement(engagement_key, {
        ...options,
        promo_balance: BALANCES[payment.paidFrom].isPromo,
      }),
    costs: { fromBalance: ({ payment }) => payment },
    applyResponse: (queryClient, { entry, engagement }, { engagement_key }) => {
      if (entry) patchEngagement(queryClient, engagement_key, { ...engagement, my_entry: entry })
      onJoined?.()
    },
    meta: {
      success: "You're in.",
      errorTitle: "Couldn't join",
      // Joining a bracket contest also creates the player's first bracket. The response lacks it, so the
      // write stays pending until the refetch.
      hasFullResponse: !key.startsWith('bracket:'),
    },
  })
}

export function useLeaveEngagement(key: string) {
  return useContestWrite({
    mutationKey: useEntryKey(key),
    send: (engagement_key: string) => leaveEngagement(engagement_key),
    costs: 'nothing',
    applyResponse: (queryClient, { engagement }, engagement_key) =>
      patchEngagement(queryClient, engagement_key, { ...engagement, my_entry: undefined }),
    meta: { success: 'Left the contest.', errorTitle: "Couldn't leave" },
  })
}

export function patchEngagement(
  queryClient: QueryClient,
  engagement_key: string,
  changes: Partial<EngagementRecord>,
) {
  patchQuery<EngagementDetail>(queryClient, engagementKeys.detail(engagement_key), detail => ({
    ...detail,
    engagement: { ...detail.engagement, ...changes },
  }))
}

type InviteReply = { id: Id; action: 'accept' | 'decline'; engagement_key?: string }

export function useRespondToInvite() {
  return useContestWrite({
    send: ({ id, action }: InviteReply) => respondToEngagementInvite(id, action),
    costs: 'nothing',
    itemOf: ({ id }) => id,
    applyResponse: (queryClient, _answer, { id, engagement_key = '' }) => {
      patchQuery<{ invites?: EngagementInvite[] }>(queryClient, engagementKeys.invites, answer => ({
        ...answer,
        invites: answer.invites?.filter(invite => invite.engagement_invite_id !== id),
      }))
      // Refetch the contest, whose cached version would still ask the player to join.
      void queryClient.resetQueries({ queryKey: engagementKeys.detail(engagement_key) })
    },
    meta: { success: 'Invitation updated.', errorTitle: "Couldn't respond", hasFullResponse: true },
  })
}

/** Finds a private contest by its invite code. */
export function useResolveCode() {
  return useWrite({ mutationFn: (code: string) => resolveEngagementCode(code.trim()) })
}
