import {
  type ChallengeList,
  getH2HHistoryV2,
  getH2HRecordV2,
  getH2HRequestedV2,
  getH2HSentV2,
  type H2HChallenge,
  type Id,
} from '@quorvex/api'
import { type H2HChallengeRow, useH2HChallenges } from '@quorvex/exchange/holdings'
import { SENT_CHALLENGES_KEY } from '@quorvex/exchange/orders'
import { useAccountQuery } from '@quorvex/frame/player'
import { useMutationState } from '@tanstack/react-query'

const h2hKeys = {
  inbox: ['h2h', 'inbox'] as const,
  outbox: SENT_CHALLENGES_KEY,
  record: (playerId: Id = '') => ['h2h', 'record', String(playerId)] as const,
  history: (playerId: Id = '') => ['h2h', 'history', String(playerId)] as const,
}

const SILENT = { silent: true }

/** The challenges received, refetched every minute, so that a player with the app open misses none. */
export function useH2HInbox() {
  return useAccountQuery({
    queryKey: h2hKeys.inbox,
    queryFn: getH2HRequestedV2,
    select: challengesOf,
    refetchInterval: 60_000,
    meta: SILENT,
  })
}

export function useH2HOutbox() {
  return useAccountQuery({
    queryKey: h2hKeys.outbox,
    queryFn: getH2HSentV2,
    select: challengesOf,
    meta: SILENT,
  })
}

function challengesOf({ h2h_challenges = [] }: ChallengeList) {
  return h2h_challenges
}

export function isPending({ status }: Pick<H2HChallenge, 'status'>): boolean {
  return status === 'pending'
}

/**
 * Whether the player has accepted, declined or withdrawn the challenge, on whatever page. Its buttons stay
 * disabled unless the request fails, so that no challenge is answered twice.
 */
export function useIsAnswered(orderId: Id): boolean {
  return useAnsweredIds().includes(String(orderId))
}

/** The order ids of all challenges that the player has accepted, declined or withdrawn. */
export function useAnsweredIds(): string[] {
  return useMutationState({
    filters: {
      predicate: ({ meta, state }) => meta?.changes === 'challenge' && state.status !== 'error',
    },
    select: ({ state }) => String((state.variables as { order_id?: Id } | undefined)?.order_id),
  })
}

/** The head-to-heads in the player's portfolio, for real and for practice money. */
export function usePortfolioChallenges(): H2HChallengeRow[] {
  return [...useH2HChallenges('FOR_MONEY'), ...useH2HChallenges('FREE')]
}

/** Accepted, and not yet settled. */
export function useRunningChallenges(): H2HChallengeRow[] {
  return usePortfolioChallenges().filter(({ status }) => status === 'accepted')
}

export function useH2HRecord(opponentId: Id | undefined) {
  return useAccountQuery({
    queryKey: h2hKeys.record(opponentId),
    queryFn: () => getH2HRecordV2(opponentId ?? ''),
    select: answer => answer.record,
    enabled: Boolean(opponentId),
    meta: SILENT,
  })
}

/** The portfolio entries of all head-to-heads between the two players. Entries with a result have settled. */
export function useH2HHistory(opponentId: Id | undefined) {
  return useAccountQuery({
    queryKey: h2hKeys.history(opponentId),
    queryFn: () => getH2HHistoryV2(opponentId ?? ''),
    select: answer => Object.values(answer.history ?? {}),
    enabled: Boolean(opponentId),
    meta: SILENT,
  })
}

/** Toast texts, for pages from which a challenge disappears when it is answered. */
export const ACCEPT_TOASTS = {
  success: 'Challenge accepted',
  errorTitle: 'Could not accept that challenge',
}
export const DECLINE_TOASTS = {
  success: 'Challenge declined',
  errorTitle: 'Could not decline that challenge',
}
