import { useState } from 'react'
import type { StoreApi } from 'zustand'
import { useApi } from './session'

/**
 * What a player leaves on a device ends when another one signs in. It waits for whoever comes back, and
 * what a visitor began belongs to the player who signs in. So it is for all that is on the screen, which
 * takes this as its key, and for the stores beside it.
 */
export function useTurn(): number {
  const { playerId } = useApi()
  const [turn, setTurn] = useState({ playerId, count: 0 })
  if (playerId && playerId !== turn.playerId) {
    setTurn({ playerId, count: turn.playerId ? turn.count + 1 : turn.count })
  }
  return turn.count
}

/** Rises whenever a player has signed out, here or in another browser tab. */
export function useSessionsEnded(): number {
  const { authenticated } = useApi()
  const [ended, setEnded] = useState({ authenticated, count: 0 })
  if (authenticated !== ended.authenticated) {
    setEnded({ authenticated, count: authenticated ? ended.count : ended.count + 1 })
  }
  return ended.count
}

let present: string | undefined
const stores = new Set<(playerId: string) => void>()

type Belongings<State> = {
  /** Picks what a player puts into the store, if more than that changes there. */
  made?: (state: State) => unknown
}

export function endsWithTurn<State>(
  store: StoreApi<State>,
  { made = state => state }: Belongings<State> = {},
) {
  let owner: string | undefined
  store.subscribe((now, before) => {
    if (made(now) !== made(before)) owner = present
  })
  const endOthers = (playerId: string) => {
    if (owner && owner !== playerId) store.setState(store.getInitialState(), true)
    owner = playerId
  }
  stores.add(endOthers)
  // Its code may be loaded only after somebody has signed in.
  if (present) endOthers(present)
}

/** Whether another player has signed in since. Whoever is only signed out still hears what became of their doings. */
export function isOthersTurn(playerId: string | undefined): boolean {
  return present !== undefined && present !== playerId
}

/** Called before the screen hears of it. */
export function takeTurn(playerId: string | undefined) {
  present = playerId
  if (playerId) for (const endOthers of stores) endOthers(playerId)
}
