import { claimReferralReward, getMyReferral } from '@quorvex/api'
import { useWrite } from '@quorvex/frame/queries'
import { useQueryClient } from '@tanstack/react-query'
import { useAccountQuery } from './accountQuery'
import { meQueryKey } from './me'
import { walletKeys } from './wallet'

export const REFERRAL_KEY = ['referral', 'mine'] as const

/** The code the player signed up with and its reward; null without one. */
export function useMyReferral() {
  return useAccountQuery({
    queryKey: REFERRAL_KEY,
    queryFn: getMyReferral,
    staleTime: 300_000,
    retry: false,
    meta: { silent: true },
  })
}

export function useClaimReferralReward() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (codeRequestId: string) => claimReferralReward(codeRequestId),
    onSuccess: () =>
      Promise.all(
        [REFERRAL_KEY, walletKeys.balance, meQueryKey].map(queryKey =>
          queryClient.invalidateQueries({ queryKey }),
        ),
      ),
    meta: { errorTitle: 'Could not claim your reward' },
  })
}
