import {
  type CompetitionParlay,
  type CompetitionPick,
  type ContestParlayRequest,
  createCompetitionParlay,
  createCompetitionPick,
  getMyCompetitionPicks,
  type OrderContextHash,
  type PickRequest,
  removeCompetitionPick,
} from '@quorvex/api'
import type { Trace } from '@quorvex/frame/writes'
import { deed, isSame, type Source } from '../deed'
import { engagementKeys } from '../queries'
import { useContestWrite } from '../useContestWrite'

const PICKS: Source<{ picks?: CompetitionPick[]; parlays?: CompetitionParlay[] }> = {
  keyOf: engagementKeys.picks,
  read: getMyCompetitionPicks,
}

const PICK = deed(
  PICKS,
  { name: 'pick', noun: 'pick' },
  ({ picks = [] }, { hash, stake }: { hash: OrderContextHash; stake?: number }): Trace<unknown>[] =>
    picks
      .filter(pick => !pick.competition_parlay_id && pick.order_context_hash === hash)
      .filter(pick => stake === undefined || isSame(pick.stake, stake))
      .map(pick => ({ name: String(pick.competition_pick_id), answer: pick })),
)

const CONTEST_PARLAY = deed(
  PICKS,
  { name: 'contest parlay', noun: 'parlay' },
  (
    { parlays = [] },
    { legs, stake }: { legs: OrderContextHash[]; stake: number },
  ): Trace<unknown>[] =>
    parlays
      .filter(parlay => isSame(parlay.stake, stake))
      .filter(
        ({ legs: told = [] }) =>
          told.length === legs.length &&
          told.every(({ order_context_hash }) => legs.includes(order_context_hash)),
      )
      .map(parlay => ({ name: String(parlay.competition_parlay_id), answer: parlay })),
)

export function useCreatePick() {
  return useContestWrite({
    send: (pick: PickRequest) => createCompetitionPick(pick),
    deed: {
      kind: PICK,
      trailOf: ({ engagement_key, order_context_hash, stake }) => ({
        key: engagement_key,
        hash: order_context_hash,
        stake,
      }),
    },
    itemOf: ({ order_context_hash }) => order_context_hash,
    meta: { errorTitle: "Couldn't place that pick" },
  })
}

export function useRemovePick() {
  return useContestWrite({
    send: (competition_pick_id: string) => removeCompetitionPick(competition_pick_id),
    itemOf: competition_pick_id => competition_pick_id,
    meta: { errorTitle: "Couldn't remove that pick" },
  })
}

export function useCreateContestParlay() {
  return useContestWrite({
    send: (parlay: ContestParlayRequest) => createCompetitionParlay(parlay),
    deed: {
      kind: CONTEST_PARLAY,
      trailOf: ({ engagement_key, legs, stake }) => ({
        key: engagement_key,
        legs: legs.map(({ order_context_hash }) => order_context_hash),
        stake,
      }),
    },
    meta: { success: 'Parlay placed.', errorTitle: "Couldn't place that parlay" },
  })
}
