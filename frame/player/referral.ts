import { claimReferralReward, getMyReferral } from '@quorvex/api'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import { useAccountQuery } from './accountQuery'

/** Returns the code with which the player signed up and its reward, or null without a code. */
export function useMyReferral() {
  return useAccountQuery({
    queryKey: ['referral', 'mine'],
    queryFn: getMyReferral,
    staleTime: 300_000,
    retry: false,
    meta: { silent: true },
  })
}

export function useClaimReferralReward() {
  return useWrite({
    mutationFn: (codeRequestId: string) => claimReferralReward(codeRequestId),
    mutationKey: useWriteKey(['referral', 'mine']),
    meta: { changes: 'reward', errorTitle: 'Could not claim your reward' },
  })
}
