import {
  type EngagementDetail,
  type EngagementEntry,
  type EngagementRecord,
  getEngagement,
  type getMyEngagementInvites,
  type Id,
  type JoinOptions,
  joinEngagement,
  leaveEngagement,
  resolveEngagementCode,
  respondToEngagementInvite,
} from '@quorvex/api'
import { BALANCES, type BalanceKind } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'
import type { QueryClient } from '@tanstack/react-query'
import { ENTRY } from './deeds'
import { engagementKeys } from './queries'
import { useContestWrite } from './useContestWrite'

type JoinRequest = {
  engagement_key: string
  options?: Omit<JoinOptions, 'promo_balance'>
  cost: number
  paidFrom: BalanceKind
}

export function useJoinEngagement() {
  return useContestWrite({
    send: ({ engagement_key, options, paidFrom }: JoinRequest) =>
      joinEngagement(engagement_key, { ...options, promo_balance: BALANCES[paidFrom].isPromo }),
    deed: { kind: ENTRY, trailOf: ({ engagement_key }) => ({ key: engagement_key }) },
    payment: ({ cost, paidFrom }) => ({ amount: cost, paidFrom }),
    bringIn: (queryClient, { entry, engagement }, { engagement_key }) => {
      if (entry) patchRecord(queryClient, engagement_key, engagement, entry)
    },
    meta: { success: "You're in.", errorTitle: "Couldn't join" },
  })
}

export function useLeaveEngagement() {
  return useContestWrite({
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
  queryClient.setQueryData<EngagementDetail>(
    engagementKeys.detail(engagement_key),
    detail =>
      detail?.engagement && {
        ...detail,
        engagement: { ...detail.engagement, ...changes, my_entry },
      },
  )
}

type InvitesAnswer = Awaited<ReturnType<typeof getMyEngagementInvites>>

type InviteReply = { id: Id; action: 'accept' | 'decline'; engagement_key?: string }

/** Accepting is joining only where that costs nothing: `isToJoin` says that the rest is still to do. */
export function useRespondToInvite() {
  return useContestWrite({
    send: async ({ id, action, engagement_key }: InviteReply) => {
      await respondToEngagementInvite(id, action)
      const isIn = action === 'accept' && engagement_key ? await hasEntered(engagement_key) : false
      return { isToJoin: action === 'accept' && !isIn }
    },
    itemOf: ({ id }) => id,
    bringIn: (queryClient, _answer, { id }) =>
      queryClient.setQueryData<InvitesAnswer>(engagementKeys.invites, answer => ({
        invites: answer?.invites?.filter(({ engagement_invite_id }) => engagement_invite_id !== id),
      })),
    meta: {
      success: ({ isToJoin }: { isToJoin: boolean }) =>
        isToJoin ? 'Invitation accepted. Join the contest to be in it.' : 'Invitation updated.',
      errorTitle: "Couldn't respond",
    },
  })
}

async function hasEntered(engagement_key: string): Promise<boolean> {
  const answer = await getEngagement(engagement_key).catch(() => undefined)
  return answer?.engagement.my_entry?.status === 'active'
}

/** Finds a private contest by the code that its organiser gave out. */
export function useResolveCode() {
  return useWrite({ mutationFn: (code: string) => resolveEngagementCode(code.trim()) })
}
