import { FlashApi } from '@quorvex/api'
import { useContestWrite } from '../useContestWrite'

export function useFlashStake() {
  return useContestWrite({
    send: (stake: FlashApi.FlashStake) => FlashApi.stakeFlashMarket(stake),
    pays: () => 'flashStake',
    paysEach: true,
    meta: { success: 'Stake placed.', errorTitle: "Couldn't place that stake" },
  })
}
