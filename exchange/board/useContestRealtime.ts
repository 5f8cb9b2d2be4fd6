import type { BoardAnswer, BoardContest, ContestType } from '@quorvex/api'
import { type ContestUpdate, oncePerFrame, patchAnswer, useSocket } from '@quorvex/frame/realtime'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { BOARDS_KEY } from './boardQuery'

/** On a busy board no eye follows more changes, and in between a slow phone can scroll and react. */
const BOARD_REST_MS = 250

/** Keeps the listed contests live on every cached board, while the caller is on the screen. */
export function useContestRealtime(contests: { contest_id: string; contest_type: ContestType }[]) {
  const queryClient = useQueryClient()
  const { joinContest, leaveContest, onContestUpdate } = useSocket()
  const ids = contests.map(({ contest_id }) => contest_id).join(',')

  useEffect(() => {
    if (!ids) return
    const rooms = ids.split(',')
    for (const id of rooms) joinContest(id)
    return () => {
      for (const id of rooms) leaveContest(id)
    }
  }, [ids, joinContest, leaveContest])

  const isWatching = ids !== ''
  useEffect(() => {
    if (!isWatching) return
    let waiting: ContestUpdate[] = []
    const patch = oncePerFrame(() => {
      patchBoards(queryClient, waiting)
      waiting = []
    }, BOARD_REST_MS)
    return onContestUpdate(update => {
      waiting.push(update)
      patch()
    })
  }, [isWatching, queryClient, onContestUpdate])
}

/** Puts pushed contests in the place of their older selves, on every board that lists them. */
export function patchBoards(queryClient: QueryClient, updates: ContestUpdate[]) {
  const latest = new Map(updates.map(update => [keyOf(update), update]))
  const pushed = new Map<string, BoardContest>()
  for (const [key, { contest }] of latest) if (contest) pushed.set(key, contest)

  for (const { queryKey } of queryClient.getQueryCache().findAll({ queryKey: BOARDS_KEY })) {
    // A contest's own board is empty until the first market opens.
    const [, , contest_id, contest_type] = queryKey
    const own = pushed.get(keyOf({ contest_id, contest_type }))

    patchAnswer<BoardAnswer>(queryClient, queryKey, board => {
      const listed = board.contests?.length ? board.contests : own ? [own] : []
      const contests = listed.map(contest => pushed.get(keyOf(contest)) ?? contest)
      const isChanged = contests.some((contest, place) => contest !== board.contests?.[place])
      return isChanged ? { ...board, contests } : board
    })
  }
}

/** A game and a tournament may share an id. */
function keyOf({ contest_type, contest_id }: { contest_type: unknown; contest_id: unknown }) {
  return `${contest_type}:${contest_id}`
}
