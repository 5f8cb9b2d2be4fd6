/*
 * Places and removes picks, wagers and parlays in a competition. Free picks and removals patch the
 * cached list of picks through `changePicks` once the service has answered, and count as full
 * responses. Wagers and parlays have a cost and leave the cached list alone.
 */
import {
  type CompetitionPick,
  createCompetitionParlay,
  createCompetitionPick,
  type OrderContextHash,
  type PickRequest,
  removeCompetitionPick,
} from '@quorvex/api'
import { parseOutcomeKey } from '@quorvex/exchange/outcomes'
import { patchQuery } from '@quorvex/frame/freshness'
import type { QueryClient } from '@tanstack/react-query'
import { engagementKeys } from '../queries'
import { useContestKey, useContestWrite } from '../useContestWrite'

const PICK = { errorTitle: "Couldn't place that pick" }

/**
 * `change` must return a new list and not alter the one it gets, which belongs to the cache. An
 * answer without picks is passed on as an empty list.
 */
function changePicks(
  queryClient: QueryClient,
  key: string,
  change: (picks: CompetitionPick[]) => CompetitionPick[],
) {
  patchQuery<{ picks?: CompetitionPick[] }>(queryClient, engagementKeys.picks(key), answer => ({
    ...answer,
    picks: change(answer.picks ?? []),
  }))
}

/** Picks an outcome in a pick'em. Players choose one side of each market. */
export function useCreatePick() {
  return useContestWrite({
    send: (pick: PickRequest) => createCompetitionPick(pick),
    costs: 'nothing',
    // The item is the market and not the outcome, so both sides of one market in a contest name
    // the same item.
    itemOf: ({ engagement_key, order_context_hash }) => [
      engagement_key,
      marketOf(order_context_hash),
    ],
    // The pick's id, which is needed to remove it, comes with the refetch.
    applyResponse: (queryClient, _answer, { engagement_key, order_context_hash }) =>
      changePicks(queryClient, engagement_key, picks =>
        picks.some(pick => pick.order_context_hash === order_context_hash)
          ? picks
          : [...picks, { order_context_hash, competition_pick_id: '' }],
      ),
    meta: { ...PICK, hasFullResponse: true },
  })
}

/**
 * Leaves out the part of the key that tells the outcomes of a market apart. Type "match", contest
 * 41 and market 7 give "match:41:7" for either side.
 */
function marketOf(hash: OrderContextHash): string {
  const { contestType, contestId, marketId } = parseOutcomeKey(hash)
  return [contestType, contestId, marketId].join(':')
}

/** Stakes an amount on one outcome in a wager contest. */
export function useCreateWager(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'wager'),
    // `Required` makes the stake compulsory, which a plain pick may lack.
    send: (wager: Required<PickRequest>) => createCompetitionPick(wager),
    costs: { paymentKind: 'wager' },
    meta: { ...PICK, successElsewhere: 'Wager placed.' },
  })
}

export function useRemovePick(key: string) {
  return useContestWrite({
    send: (competition_pick_id: string) => removeCompetitionPick(competition_pick_id),
    costs: 'nothing',
    itemOf: competition_pick_id => competition_pick_id,
    // Cached ids are compared as strings, because `removed` is one. A pick that was just added has
    // an empty id until the refetch, so it can't be matched by its real id before that.
    applyResponse: (queryClient, _answer, removed) =>
      changePicks(queryClient, key, picks =>
        picks.filter(pick => String(pick.competition_pick_id) !== removed),
      ),
    meta: { errorTitle: "Couldn't remove that pick", hasFullResponse: true },
  })
}

type ContestParlay = { engagement_key: string; legs: OrderContextHash[]; stake: number }

export function useCreateContestParlay(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'parlay'),
    send: ({ legs, ...parlay }: ContestParlay) =>
      createCompetitionParlay({
        ...parlay,
        legs: legs.map(order_context_hash => ({ order_context_hash })),
      }),
    costs: { paymentKind: 'contestParlay' },
    meta: { success: 'Parlay placed.', errorTitle: "Couldn't place that parlay" },
  })
}
