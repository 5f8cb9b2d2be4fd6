import { FlashApi } from '@quorvex/api'
import { FLASH_STAKE } from '../deeds'
import { useContestWrite } from '../useContestWrite'

export function useFlashStake() {
  return useContestWrite({
    send: (stake: FlashApi.FlashStake) => FlashApi.stakeFlashMarket(stake),
    deed: {
      kind: FLASH_STAKE,
      trailOf: ({ flash_market_id, flash_market_outcome_id: outcomeId, stake }) => ({
        key: `flash:${flash_market_id}`,
        outcomeId,
        stake,
      }),
    },
    itemOf: ({ flash_market_outcome_id }) => flash_market_outcome_id,
    meta: { success: 'Stake placed.', errorTitle: "Couldn't place that stake" },
  })
}
