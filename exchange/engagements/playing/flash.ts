import { FlashApi } from '@quorvex/api'
import { useContestWrite } from '../useContestWrite'

export function useFlashStake() {
  return useContestWrite({
    send: (stake: FlashApi.FlashStake) => FlashApi.stakeFlashMarket(stake),
    pays: () => 'flashStake',
    itemOf: ({ flash_market_outcome_id }) => flash_market_outcome_id,
    meta: { success: 'Stake placed.', errorTitle: "Couldn't place that stake" },
  })
}
