import {
  enterBracketCompetition,
  type Id,
  renameBracketEntry,
  saveBracketPicks,
  withdrawBracketEntry,
} from '@quorvex/api'
import { BRACKET, BRACKET_WITHDRAWAL } from '../deeds'
import { useContestWrite } from '../useContestWrite'

export function useEnterBracket() {
  return useContestWrite({
    send: ({ competition_id }: { competition_id: Id }) => enterBracketCompetition(competition_id),
    deed: {
      kind: BRACKET,
      trailOf: ({ competition_id }) => ({ key: `bracket:${competition_id}` }),
    },
  })
}

type BracketPicks = { entry_id: Id; picks: Parameters<typeof saveBracketPicks>[1] }

export function useSaveBracketPicks() {
  return useContestWrite({
    send: ({ entry_id, picks }: BracketPicks) => saveBracketPicks(entry_id, picks),
  })
}

export function useRenameBracketEntry() {
  return useContestWrite({
    send: ({ entry_id, entry_name }: { entry_id: Id; entry_name: string }) =>
      renameBracketEntry(entry_id, entry_name),
  })
}

type BracketWithdrawal = { competition_id: Id; entry_id: Id }

export function useWithdrawBracketEntry() {
  return useContestWrite({
    send: ({ entry_id }: BracketWithdrawal) => withdrawBracketEntry(entry_id),
    deed: {
      kind: BRACKET_WITHDRAWAL,
      trailOf: ({ competition_id, entry_id }) => ({
        key: `bracket:${competition_id}`,
        entryId: entry_id,
      }),
    },
    itemOf: ({ entry_id }) => entry_id,
  })
}
