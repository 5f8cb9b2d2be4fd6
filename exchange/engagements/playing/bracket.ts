import {
  enterBracketCompetition,
  type Id,
  renameBracketEntry,
  saveBracketPicks,
  withdrawBracketEntry,
} from '@quorvex/api'
import type { Trace } from '@quorvex/frame/writes'
import { contest, deed, onceSo } from '../deed'
import { useContestWrite } from '../useContestWrite'

const BRACKET = deed(
  contest<'bracket'>(),
  { name: 'bracket', noun: 'bracket' },
  ({ detail }): Trace<unknown>[] =>
    (detail.my_entries ?? []).map(({ entry_id }) => ({ name: String(entry_id), answer: {} })),
)

const BRACKET_WITHDRAWAL = deed(
  contest<'bracket'>(),
  { name: 'bracket withdrawal', noun: 'withdrawal' },
  ({ detail }, { entryId }: { entryId: Id }) =>
    onceSo(!detail.my_entries?.some(({ entry_id }) => String(entry_id) === String(entryId))),
)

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
