import {
  type EngagementDetail,
  type EngagementEntry,
  type EngagementRecord,
  type Id,
  type JoinOptions,
  joinEngagement,
  leaveEngagement,
  resolveEngagementCode,
  respondToEngagementInvite,
} from '@quorvex/api'
import { bringIn } from '@quorvex/frame/freshness'
import { BALANCES, type BalanceKind } from '@quorvex/frame/player'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import type { QueryClient } from '@tanstack/react-query'
import { engagementKeys } from './queries'
import { useContestWrite } from './useContestWrite'

type JoinRequest = {
  engagement_key: string
  options?: Omit<JoinOptions, 'promo_balance'>
  cost: number
  paidFrom: BalanceKind
}

/** Who joins and who leaves: neither may overtake the other. */
const useEntryKey = (key: string) => useWriteKey([...engagementKeys.detail(key), 'entry'])

/** `onJoined` runs also when the page has been left meanwhile. */
export function useJoinEngagement(key: string, onJoined?: () => void) {
  return useContestWrite({
    mutationKey: useEntryKey(key),
    send: ({ engagement_key, options, paidFrom }: JoinRequest) =>
      joinEngagement(engagement_key, { ...options, promo_balance: BALANCES[paidFrom].isPromo }),
    payment: ({ cost, paidFrom }) => ({ amount: cost, paidFrom }),
    bringIn: (queryClient, { entry, engagement }, { engagement_key }) => {
      if (entry) patchRecord(queryClient, engagement_key, engagement, entry)
      onJoined?.()
    },
    meta: { success: "You're in.", errorTitle: "Couldn't join" },
  })
}

export function useLeaveEngagement(key: string) {
  return useContestWrite({
    mutationKey: useEntryKey(key),
    send: (engagement_key: string) => leaveEngagement(engagement_key),
    bringIn: (queryClient, { engagement }, engagement_key) =>
      patchRecord(queryClient, engagement_key, engagement, undefined),
    meta: { success: 'Left the contest.', errorTitle: "Couldn't leave" },
  })
}

function patchRecord(
  queryClient: QueryClient,
  engagement_key: string,
  changes: Partial<EngagementRecord> | undefined,
  my_entry: EngagementEntry | undefined,
) {
  bringIn<EngagementDetail>(queryClient, engagementKeys.detail(engagement_key), detail => ({
    ...detail,
    engagement: { ...detail.engagement, ...changes, my_entry },
  }))
}

type InviteReply = { id: Id; action: 'accept' | 'decline' }

export function useRespondToInvite() {
  return useContestWrite({
    send: ({ id, action }: InviteReply) => respondToEngagementInvite(id, action),
    itemOf: ({ id }) => id,
    meta: { success: 'Invitation updated.', errorTitle: "Couldn't respond" },
  })
}

/** Finds a private contest by the code that its organiser gave out. */
export function useResolveCode() {
  return useWrite({ mutationFn: (code: string) => resolveEngagementCode(code.trim()) })
}
