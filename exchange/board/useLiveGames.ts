import type { BoardAnswer, BoardContest } from '@quorvex/api'
import type { RecordKey } from '@quorvex/frame/freshness'
import { bringIn, markTold } from '@quorvex/frame/freshness'
import { type GamePush, useSocket } from '@quorvex/frame/realtime'
import { type QueryClient, replaceEqualDeep, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef } from 'react'
import { BOARDS_KEY } from './boardQuery'

/**
 * A busy board is sent hundreds of games a second, each with all of its offers: a slow phone could do nothing
 * else. The first is written as it comes, and after it the latest of each game once a second.
 */
const REST_MS = 1_000

/**
 * Keeps these games, matches and tournaments live on the boards of their leagues and on their own, while
 * the caller is on the screen. The board that names them is read once more: what was pushed while its
 * answer was on its way, nobody heard. Before the connection is up that waits: then all boards are read.
 */
export function useLiveGames(contests: Pick<BoardContest, 'contest_id'>[], board?: RecordKey) {
  const queryClient = useQueryClient()
  const { isOpen, join, leave, on } = useSocket()
  // In another order they are the same contests.
  const ids = [...new Set(contests.map(({ contest_id }) => String(contest_id)))]
    .sort((one, other) => Number(one) - Number(other))
    .join(',')

  const held = useRef(new Set<string>())
  const readUnheard = useEffectEvent((joined: string[]) => {
    if (!isOpen()) return
    const { data, fetchStatus } = (board && queryClient.getQueryState<BoardAnswer>(board)) ?? {}
    const isNamed = ({ contest_id }: BoardContest) => joined.includes(String(contest_id))
    if (fetchStatus !== 'idle' || !data?.contests?.some(isNamed)) return
    void queryClient.invalidateQueries({ queryKey: board, exact: true })
  })
  useEffect(() => {
    const wanted = new Set(ids ? ids.split(',') : [])
    const joined = [...wanted].filter(id => !held.current.has(id))
    for (const id of joined) join('game', id)
    for (const id of held.current) if (!wanted.has(id)) leave('game', id)
    held.current = wanted
    readUnheard(joined)
  }, [ids, join, leave])
  useEffect(
    () => () => {
      for (const id of held.current) leave('game', id)
      held.current = new Set()
    },
    [leave],
  )

  const isWatching = ids !== ''
  useEffect(() => {
    if (isWatching) return writePushes(queryClient, on)
  }, [isWatching, queryClient, on])
}

/** Who writes the pushes, for how many: a ticket lies over a game's page, and that over a board. */
const writers = new WeakMap<QueryClient, { watchers: number; stop: () => void }>()

/** However many watch, each push is written once. */
function writePushes(queryClient: QueryClient, on: ReturnType<typeof useSocket>['on']) {
  const writer = writers.get(queryClient) ?? { watchers: 0, stop: startWriting(queryClient, on) }
  writers.set(queryClient, writer)
  writer.watchers += 1
  return () => {
    writer.watchers -= 1
    if (writer.watchers > 0) return
    writers.delete(queryClient)
    writer.stop()
  }
}

function startWriting(queryClient: QueryClient, on: ReturnType<typeof useSocket>['on']) {
  let waiting: GamePush[] = []
  let rest: ReturnType<typeof setTimeout> | undefined
  const write = () => {
    rest = undefined
    if (waiting.length === 0) return
    patchBoards(queryClient, waiting)
    waiting = []
    rest = setTimeout(write, REST_MS)
  }
  const stop = on('game', update => {
    waiting.push(update)
    if (!rest) write()
  })
  return () => {
    stop()
    clearTimeout(rest)
    patchBoards(queryClient, waiting)
  }
}

/** Puts pushed contests in the place of their older selves, on the boards of leagues and contests. */
export function patchBoards(queryClient: QueryClient, updates: GamePush[]) {
  const latest = new Map(updates.map(update => [keyOf(update), update]))
  const pushed = new Map<string, BoardContest>()
  for (const [key, { contest }] of latest) if (contest) pushed.set(key, contest)
  if ([...pushed.values()].some(({ liquidity }) => !liquidity)) markTold(queryClient, 'ending')

  for (const { queryKey } of queryClient.getQueryCache().findAll({ queryKey: BOARDS_KEY })) {
    const [, scope, contest_id, contest_type] = queryKey
    // The popular board is read again as a whole: its contests change their ranks, too.
    if (scope === 'popular') continue
    // A contest's own board is empty until the first market opens.
    const own = pushed.get(keyOf({ contest_id, contest_type }))

    bringIn<BoardAnswer>(queryClient, queryKey, board => {
      const listed = board.contests?.length ? board.contests : own ? [own] : []
      // What a push repeats stays the same object, and isn't drawn anew.
      const contests = listed.map(contest =>
        replaceEqualDeep(contest, pushed.get(keyOf(contest)) ?? contest),
      )
      const isChanged = contests.some((contest, place) => contest !== board.contests?.[place])
      return isChanged ? { ...board, contests } : board
    })
  }
}

/** A game and a tournament may share an id. */
function keyOf({ contest_type, contest_id }: { contest_type: unknown; contest_id: unknown }) {
  return `${contest_type}:${contest_id}`
}
