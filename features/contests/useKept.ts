import { useApi } from '@quorvex/frame/session'
import { useEffect } from 'react'
import { create } from 'zustand'

/** By what it is, and whose: nobody's as long as a visitor makes it. */
const useAllKept = create<Record<string, unknown>>(() => ({}))

/**
 * What a player has made but not sent yet. It outlasts the page, and waits for its player to come back. What
 * a visitor made goes to whoever signs in, and joins what they had made before. `nothing` itself is never
 * kept.
 */
export function useKept<Value extends object>(key: string, nothing: Value) {
  const { playerId = '' } = useApi()
  const [visitors, own] = [`${key} `, `${key} ${playerId}`]
  const made = useAllKept(all => all[visitors])
  const kept = useAllKept(all => all[own])
  useEffect(() => {
    if (made !== undefined && own !== visitors) {
      useAllKept.setState(now => ({ [own]: joined(now[own], made), [visitors]: undefined }))
    }
  }, [made, own, visitors])
  // Also for an answer that comes when its page has been left: it finds what its own player keeps by then.
  const change = (update: (now: Value) => Value) =>
    useAllKept.setState(now => {
      const next = update((now[own] ?? nothing) as Value)
      return { [own]: next === nothing ? undefined : next }
    })
  const value = own === visitors ? made : joined(kept, made)
  return [(value ?? nothing) as Value, change] as const
}

/** Of two choices about the same thing the later one holds. */
function joined(kept: unknown, made: unknown): unknown {
  if (kept instanceof Map && made instanceof Map) return new Map([...kept, ...made])
  return made ?? kept
}

/** What was chosen, or chosen otherwise, while the rest was being sent. */
export function without<Choice>(
  chosen: ReadonlyMap<string, Choice>,
  sent: ReadonlyMap<string, Choice>,
): Map<string, Choice> {
  return new Map([...chosen].filter(([id, choice]) => sent.get(id) !== choice))
}
