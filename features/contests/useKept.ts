import { useApi } from '@quorvex/frame/session'
import { create } from 'zustand'

/** By what it is, and whose: nobody's as long as a visitor makes it. */
const useAllKept = create<Record<string, unknown>>(() => ({}))

/**
 * What a player has made but not sent yet. It outlasts the page, and waits for whoever signs in meanwhile or
 * comes back.
 */
export function useKept<Value extends object>(key: string, nothing: Value) {
  const { playerId = '' } = useApi()
  // What was made while signed out is the latest.
  const valueIn = (all: Record<string, unknown>) =>
    (all[`${key} `] ?? all[`${key} ${playerId}`] ?? nothing) as Value
  // Also for an answer that comes when its page has been left: it finds what is kept by then.
  const change = (update: (now: Value) => Value) =>
    useAllKept.setState(all => ({
      [`${key} `]: undefined,
      [`${key} ${playerId}`]: update(valueIn(all)),
    }))
  return [useAllKept(valueIn), change] as const
}
