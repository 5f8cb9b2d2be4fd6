/*
 * Adds, fills in, renames and withdraws the player's brackets. Adding and withdrawing use the
 * entry key, which they share with joining and leaving the contest, whereas saving picks has a key
 * of its own and renaming has none. Only adding a bracket can cost something.
 */
import {
  enterBracketCompetition,
  type Id,
  renameBracketEntry,
  saveBracketPicks,
  withdrawBracketEntry,
} from '@quorvex/api'
import type { Payment } from '@quorvex/exchange/payments'
import { useEntryKey } from '../joining'
import { useContestKey, useContestWrite } from '../useContestWrite'

/** Adds a bracket. Also pending while the player joins, because joining creates the first one. */
export function useEnterBracket(key: string) {
  return useContestWrite({
    mutationKey: useEntryKey(key),
    // The payment isn't sent to the service; it is in the variables only so that `fromBalance` can
    // read it.
    send: ({ competition_id }: { competition_id: Id; payment: Payment | 'nothing' }) =>
      enterBracketCompetition(competition_id),
    costs: { fromBalance: ({ payment }) => payment, paymentKind: 'bracket' },
    meta: { successElsewhere: 'Bracket added.' },
  })
}

type BracketPicks = { entry_id: Id; picks: Parameters<typeof saveBracketPicks>[1] }

export function useSaveBracketPicks(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'picks'),
    send: ({ entry_id, picks }: BracketPicks) => saveBracketPicks(entry_id, picks),
    costs: 'nothing',
    itemOf: ({ entry_id }) => entry_id,
  })
}

export function useRenameBracketEntry() {
  return useContestWrite({
    send: ({ entry_id, entry_name }: { entry_id: Id; entry_name: string }) =>
      renameBracketEntry(entry_id, entry_name),
    costs: 'nothing',
    // The prefix keeps a renaming apart from the writes that use the bare id: ["name", 12] is not
    // 12.
    itemOf: ({ entry_id }) => ['name', entry_id],
  })
}

export function useWithdrawBracketEntry(key: string) {
  return useContestWrite({
    mutationKey: useEntryKey(key),
    send: ({ entry_id }: { entry_id: Id }) => withdrawBracketEntry(entry_id),
    costs: 'nothing',
    itemOf: ({ entry_id }) => entry_id,
  })
}
