import {
  type ContestParlayRequest,
  createCompetitionParlay,
  createCompetitionPick,
  type PickRequest,
  removeCompetitionPick,
} from '@quorvex/api'
import { useContestWrite } from '../useContestWrite'

export function useCreatePick() {
  return useContestWrite({
    send: (pick: PickRequest) => createCompetitionPick(pick),
    pays: ({ stake }) => (stake === undefined ? undefined : 'wager'),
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
    pays: () => 'contestParlay',
    meta: { success: 'Parlay placed.', errorTitle: "Couldn't place that parlay" },
  })
}
