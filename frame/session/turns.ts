import { openLayers } from '@quorvex/platform/openLayers'
import { useState } from 'react'
import type { StoreApi } from 'zustand'
import { useApi } from './session'

/**
 * What a player leaves on a device ends as they sign out. Where their session only ran out it waits for them, and ends
 * when another player signs in. What a visitor began belongs to the player who signs in. So it is for all that is on
 * the screen, which takes this as its key, and for the stores beside it.
 */
export function useTurn(): number {
  return useApi().turn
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
/** Whose turn it is, also while they are away; a visitor's is nobody's. */
let owner: string | undefined
let turn = 0
const stores = new Set<(playerId: string | undefined) => void>()

type Belongings<State> = {
  /** Picks what a player puts into the store, if more than that changes there. */
  made?: (state: State) => unknown
}

export function endsWithTurn<State>(
  store: StoreApi<State>,
  { made = state => state }: Belongings<State> = {},
) {
  let maker: string | undefined
  store.subscribe((now, before) => {
    if (made(now) !== made(before)) maker = present
  })
  const endOthers = (playerId: string | undefined) => {
    if (maker && maker !== playerId) store.setState(store.getInitialState(), true)
    maker = playerId
  }
  stores.add(endOthers)
  // Its code may be loaded only after somebody has signed in.
  if (present) endOthers(present)
}

/** Whether the player has neither signed out nor given way to another one since. */
export function isTurnOf(playerId: string | undefined): boolean {
  return owner === playerId
}

/** Called before the screen hears of it. Nobody comes after a player who has signed out. Gives the turn that it is now. */
export function takeTurn(playerId: string | undefined): number {
  if (playerId === present) return turn
  if (owner && owner !== playerId) {
    turn += 1
    openLayers.forgetOpen()
  }
  owner = playerId
  present = playerId
  for (const endOthers of stores) endOthers(playerId)
  return turn
}

/** The session has run out: the player may come back. */
export function keepTurn() {
  present = undefined
}
