import { FlashApi } from '@quorvex/api'
import { useUnanswered } from '@quorvex/frame/writes'
import { engagementKeys } from '../queries'
import { useContestKey, useContestWrite } from '../useContestWrite'

export function useFlashStake(key: string) {
  const underWay = useUnanswered<FlashApi.FlashStake>([...engagementKeys.detail(key), 'stake'])
  const stake = useContestWrite({
    mutationKey: useContestKey(key, 'stake'),
    send: (stake: FlashApi.FlashStake) => FlashApi.stakeFlashMarket(stake),
    fromBalance: 'nothing',
    paysAgain: () => 'flashStake',
    pays: 'each',
    meta: { success: 'Stake placed.', errorTitle: "Couldn't place that stake" },
  })
  /** The outcomes with a stake that the market doesn't show yet. */
  const backed = new Set(underWay.map(each => String(each.flash_market_outcome_id)))
  return { ...stake, backed }
}
