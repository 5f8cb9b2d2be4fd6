import { openLayers } from '@quorvex/platform/openLayers'
import { useState } from 'react'
import type { StoreApi } from 'zustand'
import { useApi } from './session'

/**
 * A turn is a player's stay on the device. What they leave there ends as they sign out. Where their session only ran out
 * it waits for them, and ends when another player signs in. What a visitor began belongs to the player who signs in. So
 * it is for all that is on the screen, which takes this as its key, and for the stores beside it.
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

/** Whose turn it is, also while they are away; a visitor's is nobody's. */
let owner: string | undefined
let isAway = false
let turn = 0
const stores = new Set<() => void>()

export function endsWithTurn<State>(store: StoreApi<State>) {
  stores.add(() => store.setState(store.getInitialState(), true))
}

/** Whether the player has neither signed out nor given way to another one since. */
export function isTurnOf(playerId: string | undefined): boolean {
  return owner === playerId
}

/** Called before the screen hears of it. Gives the turn that it is now. */
export function takeTurn(playerId: string | undefined): number {
  if (isAway && !playerId) return turn
  isAway = false
  if (owner && owner !== playerId) {
    turn += 1
    openLayers.forgetOpen()
    for (const end of stores) end()
  }
  owner = playerId
  return turn
}

/** The session has run out: the player may come back. */
export function keepTurn() {
  isAway = true
}
