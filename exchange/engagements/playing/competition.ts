import {
  type ContestParlayRequest,
  createCompetitionParlay,
  createCompetitionPick,
  type OrderContextHash,
  type PickRequest,
  removeCompetitionPick,
} from '@quorvex/api'
import { useMutationState } from '@tanstack/react-query'
import { CONTEST_PARLAY, PICK } from '../deeds'
import { useContestWrite, type WriteEnd } from '../useContestWrite'

const PICKING = ['engagements', 'picking']

export function useCreatePick() {
  return useContestWrite({
    key: PICKING,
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

type PickRemoval = { competition_pick_id: string; order_context_hash: OrderContextHash }

export function useRemovePick() {
  return useContestWrite({
    key: PICKING,
    send: ({ competition_pick_id }: PickRemoval) => removeCompetitionPick(competition_pick_id),
    itemOf: ({ order_context_hash }) => order_context_hash,
    meta: { errorTitle: "Couldn't remove that pick" },
  })
}

/** The outcomes that are being picked or taken back just now. */
export function usePicksUnderWay(): Set<OrderContextHash> {
  const hashes = useMutationState({
    filters: { mutationKey: PICKING, status: 'pending' },
    select: ({ state }) => (state.variables as PickRequest | PickRemoval).order_context_hash,
  })
  return new Set(hashes)
}

export function useCreateContestParlay(onEnd?: WriteEnd<ContestParlayRequest>) {
  return useContestWrite({
    onEnd,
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
