import type { ItemOrder } from '@quorvex/api'
import { create } from 'zustand'

/** What a player can lack money for, in the words in which the wallet speaks of it. */
export type Want = 'order' | 'contest'

type Handoff = {
  /** An order that the wallet's checkout takes up. */
  draftOrder?: ItemOrder
  /** The payment account chosen there at first. */
  accountId?: string
  /** Dollars that the player lacks for what they were about to spend. */
  shortfall?: number
  wanted?: Want
  /** A deposit that the end of the session broke off: it goes on once that player is here again. */
  brokenOff?: { playerId: string | undefined; typed: string }
}

type WalletHandoff = Handoff & {
  set: (fields: Handoff) => void
  /** Empties the store, so that a later visit to the wallet starts afresh. */
  consume: () => void
}

/** What a screen hands to the wallet when it sends the player there. */
export const useWalletHandoff = create<WalletHandoff>(set => ({
  set,
  consume: () =>
    set({ draftOrder: undefined, accountId: undefined, shortfall: undefined, wanted: undefined }),
}))
