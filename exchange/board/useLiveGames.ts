import type { BoardAnswer, BoardContest } from '@quorvex/api'
import type { RecordKey } from '@quorvex/frame/freshness'
import { bringIn, markTold } from '@quorvex/frame/freshness'
import { type GamePush, useSocket } from '@quorvex/frame/realtime'
import { type QueryClient, replaceEqualDeep, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef } from 'react'
import { BOARDS_KEY } from './boardQuery'

/**
 * The shortest time between two updates of the boards. A busy board gets hundreds of pushes a second, each
 * with all offers of a game, which would block a slow phone. The first push is applied at once, those that
 * follow together.
 */
const REST_MS = 1_000

/**
 * Subscribes to the pushes about these contests while the caller is mounted, and applies them to the cached
 * boards. `board` is the query key of the board that lists them. It is refetched once when contests are
 * added, because their pushes were missed while it was being fetched. If the socket isn't connected yet, that
 * isn't needed: every connect refetches all boards.
 */
export function useLiveGames(contests: Pick<BoardContest, 'contest_id'>[], board?: RecordKey) {
  const queryClient = useQueryClient()
  const { isOpen, join, leave, on } = useSocket()
  // Sorted, so that another order of the same contests doesn't run the effect again.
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

/**
 * For each cache, the one listener that applies the pushes, and how many components need it. There can be
 * several: an order ticket covers a game's page, which covers a board.
 */
const writers = new WeakMap<QueryClient, { watchers: number; stop: () => void }>()

/**
 * Starts the listener for the first component and stops it after the last one, so that each push is applied
 * only once.
 */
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

/** Replaces contests on the cached boards with their pushed versions. */
export function patchBoards(queryClient: QueryClient, updates: GamePush[]) {
  const latest = new Map(updates.map(update => [keyOf(update), update]))
  const pushed = new Map<string, BoardContest>()
  for (const [key, { contest }] of latest) if (contest) pushed.set(key, contest)
  if ([...pushed.values()].some(({ liquidity }) => !liquidity)) markTold(queryClient, 'ending')

  for (const { queryKey } of queryClient.getQueryCache().findAll({ queryKey: BOARDS_KEY })) {
    const [, scope, contest_id, contest_type] = queryKey
    // The popular board is refetched instead, because its ranking changes too.
    if (scope === 'popular') continue
    // The board of a single contest is empty until its first market opens.
    const own = pushed.get(keyOf({ contest_id, contest_type }))

    bringIn<BoardAnswer>(queryClient, queryKey, board => {
      const listed = board.contests?.length ? board.contests : own ? [own] : []
      // Unchanged parts stay the same objects, so that components showing them don't re-render.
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
