/*
 * Sends stakes on a flash market through the shared contest write and tells on which outcomes a
 * stake is still pending. Both hooks build on the contest's detail key plus 'stake': if only one
 * suffix changes, `backed` no longer matches the stakes being sent.
 */
import { FlashApi } from '@quorvex/api'
import type { Payment } from '@quorvex/exchange/payments'
import { usePendingWrites } from '@quorvex/frame/writes'
import { engagementKeys } from '../queries'
import { useContestKey, useContestWrite } from '../useContestWrite'

type Stake = FlashApi.FlashStake & { payment: Payment }

export function useFlashStake(key: string) {
  const pendingStakes = usePendingWrites<Stake>([...engagementKeys.detail(key), 'stake'])
  const stake = useContestWrite({
    mutationKey: useContestKey(key, 'stake'),
    // `payment` is only for `fromBalance`, so it is taken out before the rest goes to the API.
    send: ({ payment: _, ...stake }: Stake) => FlashApi.stakeFlashMarket(stake),
    costs: {
      fromBalance: ({ payment }) => payment,
      paymentKind: 'flashStake',
      paymentMode: 'each',
    },
    meta: { success: 'Stake placed.', errorTitle: "Couldn't place that stake" },
  })
  /** The ids of outcomes on which a stake is pending. The cached market doesn't include these stakes yet. */
  const pendingOutcomeIds = new Set(pendingStakes.map(each => String(each.flash_market_outcome_id)))
  return { ...stake, backed: pendingOutcomeIds }
}
