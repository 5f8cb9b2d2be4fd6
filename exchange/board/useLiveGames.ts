import type { BoardContest, BoardResponse } from '@quorvex/api'
import type { RecordKey } from '@quorvex/frame/freshness'
import { invalidateAfterPush, patchQuery } from '@quorvex/frame/freshness'
import { type GamePush, useSocket } from '@quorvex/frame/realtime'
import { type QueryClient, replaceEqualDeep, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef } from 'react'
import { BOARDS_KEY } from './boardQuery'

/**
 * The shortest time between two updates of the boards. A busy board gets hundreds of pushes a second, each
 * with all offers of a game, which would block a slow phone. The first push is applied at once, those that
 * follow together.
 */
const THROTTLE_MS = 1_000

/**
 * Subscribes to the pushes about these contests while the caller is mounted, and applies them to the cached
 * boards. `board` is the query key of the board that lists the contests. When contests are added, that
 * board is refetched once, because prices may have changed between its fetch and the subscription. While
 * the socket is disconnected, this isn't needed: every connect refetches all boards.
 */
export function useLiveGames(contests: Pick<BoardContest, 'contest_id'>[], board?: RecordKey) {
  const queryClient = useQueryClient()
  const { isOpen, join, leave, on } = useSocket()
  // Sorted, so that another order of the same contests doesn't run the effect again.
  const ids = [...new Set(contests.map(({ contest_id }) => String(contest_id)))]
    .sort((one, other) => Number(one) - Number(other))
    .join(',')

  const joinedIds = useRef(new Set<string>())
  const refetchMissedPushes = useEffectEvent((joined: string[]) => {
    if (!isOpen()) return
    const { data, fetchStatus } = (board && queryClient.getQueryState<BoardResponse>(board)) ?? {}
    const isJoined = ({ contest_id }: BoardContest) => joined.includes(String(contest_id))
    if (fetchStatus !== 'idle' || !data?.contests?.some(isJoined)) return
    void queryClient.invalidateQueries({ queryKey: board, exact: true })
  })
  useEffect(() => {
    const nextIds = new Set(ids ? ids.split(',') : [])
    const newIds = [...nextIds].filter(id => !joinedIds.current.has(id))
    for (const id of newIds) join('game', id)
    for (const id of joinedIds.current) if (!nextIds.has(id)) leave('game', id)
    joinedIds.current = nextIds
    refetchMissedPushes(newIds)
  }, [ids, join, leave])
  useEffect(
    () => () => {
      for (const id of joinedIds.current) leave('game', id)
      joinedIds.current = new Set()
    },
    [leave],
  )

  const hasContests = ids !== ''
  useEffect(() => {
    if (hasContests) return shareListener(queryClient, on)
  }, [hasContests, queryClient, on])
}

/**
 * For each cache, the one listener that applies the pushes, and how many components need it. Several can be
 * mounted at once: an order ticket covers a game's page, which covers a board.
 */
const sharedListeners = new WeakMap<QueryClient, { userCount: number; stop: () => void }>()

/**
 * Starts the listener for the first component and stops it after the last one, so that each push is applied
 * only once.
 */
function shareListener(queryClient: QueryClient, on: ReturnType<typeof useSocket>['on']) {
  const listener = sharedListeners.get(queryClient) ?? {
    userCount: 0,
    stop: startListener(queryClient, on),
  }
  sharedListeners.set(queryClient, listener)
  listener.userCount += 1
  return () => {
    listener.userCount -= 1
    if (listener.userCount > 0) return
    sharedListeners.delete(queryClient)
    listener.stop()
  }
}

function startListener(queryClient: QueryClient, on: ReturnType<typeof useSocket>['on']) {
  let pending: GamePush[] = []
  let timer: ReturnType<typeof setTimeout> | undefined
  const applyPending = () => {
    timer = undefined
    if (pending.length === 0) return
    patchBoards(queryClient, pending)
    pending = []
    timer = setTimeout(applyPending, THROTTLE_MS)
  }
  const stop = on('game', update => {
    pending.push(update)
    if (!timer) applyPending()
  })
  return () => {
    stop()
    clearTimeout(timer)
    patchBoards(queryClient, pending)
  }
}

/** Replaces contests on the cached boards with their pushed versions. */
export function patchBoards(queryClient: QueryClient, updates: GamePush[]) {
  const latest = new Map(updates.map(update => [keyOf(update), update]))
  const pushed = new Map<string, BoardContest>()
  for (const [key, { contest }] of latest) if (contest) pushed.set(key, contest)
  if ([...pushed.values()].some(({ liquidity }) => !liquidity))
    invalidateAfterPush(queryClient, 'noOffers')

  for (const { queryKey } of queryClient.getQueryCache().findAll({ queryKey: BOARDS_KEY })) {
    const [, scope, contest_id, contest_type] = queryKey
    // The popular board is refetched instead, because its ranking changes too.
    if (scope === 'popular') continue
    // The board of a single contest is empty until its first market opens.
    const pushedContest = pushed.get(keyOf({ contest_id, contest_type }))

    patchQuery<BoardResponse>(queryClient, queryKey, board => {
      const listed = board.contests?.length ? board.contests : pushedContest ? [pushedContest] : []
      // Unchanged parts stay the same objects, so that components showing them don't re-render.
      const contests = listed.map(contest =>
        replaceEqualDeep(contest, pushed.get(keyOf(contest)) ?? contest),
      )
      const isChanged = contests.some((contest, index) => contest !== board.contests?.[index])
      return isChanged ? { ...board, contests } : board
    })
  }
}

/** A game and a tournament may share an id. */
function keyOf({ contest_type, contest_id }: { contest_type: unknown; contest_id: unknown }) {
  return `${contest_type}:${contest_id}`
}
