import { SIDE_PATIENCE_MS } from '@quorvex/settings'
import { type QueryCache, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'

/** As much of a query's result as tells whether it is awaited. What is no query has no more than the first. */
type SideRead = {
  isPending: boolean
  isEnabled?: boolean
  errorUpdateCount?: number
  refetch?: unknown
}

/** All who wait for the same call lose patience together, on whatever page they stand. */
const awaitedSince = new WeakMap<object, number>()

/**
 * What a page does about an answer that it would like to have but doesn't need: while it is "awaited",
 * room is kept for it. "late" it stays for as long as the page stands, also when it has come by then:
 * nothing may take its room from under a finger. So one call that hangs holds up no page. A failure is
 * an answer, too. Several reads are one answer; a page that has nothing to show yet isn't due to wait.
 */
export function useSideAnswer(
  reads: SideRead | SideRead[],
  isDue = true,
): 'awaited' | 'here' | 'late' {
  const cache = useQueryClient().getQueryCache()
  const awaited = isDue ? [reads].flat().filter(isAwaited) : []
  const isHere = awaited.length === 0
  const [wait, setWait] = useState({ isOver: isHere, isLate: false })
  // Whoever begins to wait again has patience again.
  if (wait.isOver !== isHere) setWait({ isOver: isHere, isLate: isHere && wait.isLate })

  const ownWait = useRef({})
  useEffect(() => {
    if (isHere) ownWait.current = {}
    if (isHere || wait.isLate) return
    const left = Math.max(...awaited.map(read => timeLeft(callOf(read, cache) ?? ownWait.current)))
    const lose = () => setWait({ isOver: false, isLate: true })
    // At once, for the page shows nothing yet.
    if (left <= 0) return lose()
    const patience = setTimeout(lose, left)
    return () => clearTimeout(patience)
  })

  if (wait.isLate) return 'late'
  return isHere ? 'here' : 'awaited'
}

function isAwaited({ isPending, isEnabled = true, errorUpdateCount = 0 }: SideRead): boolean {
  return isPending && isEnabled && errorUpdateCount === 0
}

/** The call under way. A result doesn't name its query, but shares `refetch` with whoever observes it. */
function callOf({ refetch }: SideRead, cache: QueryCache): object | undefined {
  if (!refetch) return undefined
  return cache
    .getAll()
    .find(({ observers }) => observers.some(observer => observer.refetch === refetch))?.promise
}

function timeLeft(call: object): number {
  const now = Date.now()
  const since = awaitedSince.get(call) ?? now
  awaitedSince.set(call, since)
  return since + SIDE_PATIENCE_MS - now
}
