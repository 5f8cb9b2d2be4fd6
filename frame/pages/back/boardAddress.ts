import { create } from 'zustand'

type BoardAddress = { pathname: '/markets'; params?: Record<string, string> }

/** The board as the player left it, for links that lead back there. */
export const useBoardAddress = create<BoardAddress>(() => ({ pathname: '/markets' }))
