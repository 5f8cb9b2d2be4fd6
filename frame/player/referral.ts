import { claimReferralReward, getMyReferral } from '@quorvex/api'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useAccountQuery } from './accountQuery'
import { meQueryKey, useMe } from './me'
import { walletKeys } from './wallet'

export const REFERRAL_KEY = ['referral', 'mine'] as const

/** The code the player signed up with and its reward; null without one. */
export function useMyReferral() {
  const { data: me } = useMe()
  const referral = useAccountQuery({
    queryKey: REFERRAL_KEY,
    queryFn: getMyReferral,
    staleTime: 300_000,
    retry: false,
    meta: { silent: true },
  })
  // Only a player who isn't verified waits for that: what says so was read before.
  const isOutdated = me?.vouched_status === 'verified' && referral.data?.status === 'requested'
  const { refetch } = referral
  useEffect(() => {
    if (isOutdated) void refetch({ cancelRefetch: false })
  }, [isOutdated, refetch])
  return referral
}

export function useClaimReferralReward() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (codeRequestId: string) =>
      sendOrFind(
        () => claimReferralReward(codeRequestId),
        async () => {
          const reward = (await getMyReferral())?.reward
          return (
            reward && { reward_option: { reward_value: reward.value, reward_name: reward.name } }
          )
        },
      ),
    onSuccess: () =>
      Promise.all(
        [REFERRAL_KEY, walletKeys.balance, meQueryKey].map(queryKey =>
          queryClient.invalidateQueries({ queryKey }),
        ),
      ),
    meta: { errorTitle: 'Could not claim your reward' },
  })
}
