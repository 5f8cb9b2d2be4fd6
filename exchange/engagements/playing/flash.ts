import { FlashApi, type Id } from '@quorvex/api'
import type { Trace } from '@quorvex/frame/writes'
import { contest, deed, isSame } from '../deed'
import { useContestWrite } from '../useContestWrite'

/** Stakes have no ids: those that are alike are counted. */
const FLASH_STAKE = deed(
  contest<'flash'>(),
  { name: 'flash stake', noun: 'stake' },
  ({ detail }, { outcomeId, stake }: { outcomeId: Id; stake: number }): Trace<unknown>[] =>
    (detail.my_entries ?? [])
      .filter(entry => String(entry.flash_market_outcome_id) === String(outcomeId))
      .filter(entry => isSame(entry.stake, stake))
      .map((entry, place) => ({ name: `stake ${place}`, answer: entry })),
)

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
