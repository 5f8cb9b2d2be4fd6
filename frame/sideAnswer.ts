import { useEffect, useState } from 'react'

/** How long a page keeps room for what stands beside or above its main answer. */
const PATIENCE_MS = 1_500

/** All who wait for the same answer lose patience together, on whatever page they stand. */
const awaitedSince = new Map<string, number>()

/**
 * What a page does about an answer that it would like to have but doesn't need: while it is "awaited",
 * room is kept for it. "late" it stays for as long as the page stands, also when it has come by then:
 * nothing may take its room from under a finger. So one call that hangs holds up no page.
 */
export function useSideAnswer(name: string, isHere: boolean): 'awaited' | 'here' | 'late' {
  const [missed, setMissed] = useState(() => (isHere || timeLeft(name) > 0 ? undefined : name))

  useEffect(() => {
    if (isHere) {
      awaitedSince.delete(name)
      return
    }
    const patience = setTimeout(() => setMissed(name), timeLeft(name))
    return () => clearTimeout(patience)
  }, [name, isHere])

  if (missed === name) return 'late'
  return isHere ? 'here' : 'awaited'
}

function timeLeft(name: string): number {
  const now = Date.now()
  const since = awaitedSince.get(name) ?? now
  awaitedSince.set(name, since)
  return since + PATIENCE_MS - now
}
