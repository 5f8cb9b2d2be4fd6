import { useApi } from '@quorvex/frame/session'
import { create } from 'zustand'

type Kept = { owner?: string; value: unknown }

const useAllKept = create<Record<string, Kept>>(() => ({}))

/**
 * What a player has made but not sent yet. It outlasts the page, and waits for whoever signs in meanwhile or
 * comes back. Nobody's as long as a visitor makes it.
 */
export function useKept<Value>(key: string, nothing: Value) {
  const { playerId } = useApi()
  const kept = useAllKept(all => all[key])
  const isTheirs = kept && (kept.owner === undefined || kept.owner === playerId)
  const value = isTheirs ? (kept.value as Value) : nothing
  // Also for an answer that comes when its page has been left: the next page hears of it.
  const keep = (next: Value) => useAllKept.setState({ [key]: { owner: playerId, value: next } })
  return [value, keep] as const
}
