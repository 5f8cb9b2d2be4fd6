import {
  createCompetitionParlay,
  createCompetitionPick,
  type OrderContextHash,
  type PickRequest,
  removeCompetitionPick,
} from '@quorvex/api'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { useWriteKey } from '@quorvex/frame/writes'
import { engagementKeys } from '../queries'
import { useContestWrite } from '../useContestWrite'

const PICK = { errorTitle: "Couldn't place that pick" }

/** In a pick'em: one side of each market. */
export function useCreatePick() {
  return useContestWrite({
    send: (pick: PickRequest) => createCompetitionPick(pick),
    itemOf: ({ engagement_key, order_context_hash }) => [
      engagement_key,
      marketOf(order_context_hash),
    ],
    meta: PICK,
  })
}

function marketOf(hash: OrderContextHash): string {
  const { contestType, contestId, marketId } = readOutcomeKey(hash)
  return [contestType, contestId, marketId].join(':')
}

/** A stake on one outcome. */
export function useCreateWager(key: string) {
  return useContestWrite({
    mutationKey: useWriteKey([...engagementKeys.detail(key), 'wager']),
    send: (wager: Required<PickRequest>) => createCompetitionPick(wager),
    pays: () => 'wager',
    meta: { ...PICK, successElsewhere: 'Wager placed.' },
  })
}

export function useRemovePick() {
  return useContestWrite({
    send: (competition_pick_id: string) => removeCompetitionPick(competition_pick_id),
    itemOf: competition_pick_id => competition_pick_id,
    meta: { errorTitle: "Couldn't remove that pick" },
  })
}

type ContestParlay = { engagement_key: string; legs: OrderContextHash[]; stake: number }

export function useCreateContestParlay(key: string) {
  return useContestWrite({
    mutationKey: useWriteKey([...engagementKeys.detail(key), 'parlay']),
    send: ({ legs, ...parlay }: ContestParlay) =>
      createCompetitionParlay({
        ...parlay,
        legs: legs.map(order_context_hash => ({ order_context_hash })),
      }),
    pays: () => 'contestParlay',
    meta: { success: 'Parlay placed.', errorTitle: "Couldn't place that parlay" },
  })
}
