import { useApi } from '@quorvex/frame/session'
import { useState } from 'react'

type Kept = { owner?: string; value: unknown }

const keptByKey = new Map<string, Kept>()

/**
 * What a player has made but not sent yet. It outlasts the page, and waits for whoever signs in meanwhile or
 * comes back: `begin` gets what was kept. Nobody's as long as a visitor makes it.
 */
export function useKept<Value>(key: string, begin: (kept?: Value) => Value) {
  const { playerId } = useApi()
  const [value, setValue] = useState(() => {
    const kept = keptByKey.get(key)
    const isTheirs = kept?.owner === undefined || kept.owner === playerId
    return begin(isTheirs ? (kept?.value as Value | undefined) : undefined)
  })
  const keep = (next: Value) => {
    setValue(next)
    keptByKey.set(key, { owner: playerId, value: next })
  }
  return [value, keep] as const
}
