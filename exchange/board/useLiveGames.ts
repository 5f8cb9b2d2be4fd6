import type { BoardAnswer, BoardContest, ContestType, SportsEvent } from '@quorvex/api'
import { afterInteractions } from '@quorvex/frame'
import { type RecordKey, refresh } from '@quorvex/frame/freshness'
import { type GamePush, oncePerFrame, patchAnswer, useSocket } from '@quorvex/frame/realtime'
import {
  hashKey,
  type QueryClient,
  type QueryKey,
  replaceEqualDeep,
  useQueryClient,
} from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { BOARDS_KEY } from './boardQuery'
import { keepForReads, keyOf } from './pushedMeanwhile'
import { sportsEventKey } from './queries'

/**
 * Keeps these games, matches and tournaments live on every cached board, while the caller is on the
 * screen. The board of the caller is given if it may not list them all yet.
 */
export function useLiveGames(
  contests: { contest_id: string; contest_type: ContestType }[],
  ownBoard?: RecordKey,
) {
  const queryClient = useQueryClient()
  const { join, leave, on } = useSocket()
  const own = ownBoard && hashKey(ownBoard)
  // In another order they are the same contests.
  const ids = [...new Set(contests.map(({ contest_id }) => contest_id))]
    .sort((one, other) => Number(one) - Number(other))
    .join(',')

  const held = useRef(new Set<string>())
  useEffect(() => {
    const wanted = new Set(ids ? ids.split(',') : [])
    const joined = [...wanted].filter(id => !held.current.has(id) && join('game', id))
    for (const id of held.current) if (!wanted.has(id)) leave('game', id)
    held.current = wanted
    // The board that named them is older than the first push about them.
    if (joined.length > 0) afterInteractions(() => readListing(queryClient, joined, own))
  }, [ids, own, queryClient, join, leave])
  useEffect(
    () => () => {
      for (const id of held.current) leave('game', id)
      held.current = new Set()
    },
    [leave],
  )

  const isWatching = ids !== ''
  useEffect(() => {
    if (!isWatching) return
    let waiting: GamePush[] = []
    const patch = oncePerFrame(() => {
      patchBoards(queryClient, waiting)
      waiting = []
    })
    return on('game', update => {
      waiting.push(update)
      patch()
    })
  }, [isWatching, queryClient, on])
}

/** Reads the boards once more that list one of these contests, or are about to. */
function readListing(queryClient: QueryClient, ids: string[], own: string | undefined) {
  const boards = queryClient.getQueriesData<BoardAnswer>({ queryKey: BOARDS_KEY })
  for (const [queryKey, board] of boards) {
    const isListed = board?.contests?.some(({ contest_id }) => ids.includes(String(contest_id)))
    if (isListed || hashKey(queryKey) === own) void refresh(queryClient, queryKey)
  }
}

/** Puts pushed contests in the place of their older selves, on every board that lists them. */
export function patchBoards(queryClient: QueryClient, updates: GamePush[]) {
  const latest = new Map(updates.map(update => [keyOf(update), update]))
  const pushed = new Map<string, BoardContest>()
  for (const [key, { contest }] of latest) if (contest) pushed.set(key, contest)
  keepForReads(pushed)

  for (const { queryKey } of queryClient.getQueryCache().findAll({ queryKey: BOARDS_KEY })) {
    // A contest's own board is empty until the first market opens.
    const [, , contest_id, contest_type] = queryKey
    const own = pushed.get(keyOf({ contest_id, contest_type }))

    patchAnswer<BoardAnswer>(queryClient, queryKey, board => {
      const before = board.contests?.length ? board.contests : own ? [own] : []
      const listed = [...before, ...newGamesOf(queryKey, board, pushed)]
      // What a push repeats stays the same object, and isn't drawn anew.
      const contests = listed.map(contest =>
        replaceEqualDeep(contest, pushed.get(keyOf(contest)) ?? contest),
      )
      const isChanged = contests.some((contest, place) => contest !== board.contests?.[place])
      return isChanged ? { ...board, contests } : board
    })
  }
  for (const contest of pushed.values()) moveStart(queryClient, contest)
}

/** Games that the league's board was read too early to list. Where it tells only a part, cards read the rest themselves. */
function newGamesOf(
  [, scope, leagueId]: QueryKey,
  { contests = [], next_cursor }: BoardAnswer,
  pushed: Map<string, BoardContest>,
): BoardContest[] {
  if (scope !== 'league' || next_cursor) return []
  const known = new Set(contests.map(keyOf))
  return [...pushed.values()].filter(
    game =>
      game.contest_type === 'team' &&
      String(game.league_id) === leagueId &&
      !known.has(keyOf(game)),
  )
}

/** A contest may begin early, and an open ticket must not go on waiting for the time that was planned. */
function moveStart(queryClient: QueryClient, contest: BoardContest) {
  const { contest_id, contest_type, scheduled_datetime } = contest
  patchAnswer<SportsEvent>(queryClient, sportsEventKey(contest_id, contest_type), event =>
    !scheduled_datetime || scheduled_datetime === event.scheduled_datetime
      ? event
      : { ...event, scheduled_datetime },
  )
}
