import type { ItemOrder } from '@quorvex/api'
import { create } from 'zustand'

type Handoff = {
  /** An order that the wallet's checkout takes up. */
  draftOrder?: ItemOrder
  /** The payment account chosen there at first. */
  accountId?: string
  /** Dollars that the player lacks for what they were about to spend. */
  shortfall?: number
}

type WalletHandoff = Handoff & {
  set: (fields: Handoff) => void
  /** Empties the store, so that a later visit to the wallet starts afresh. */
  consume: () => void
}

/** What a screen hands to the wallet when it sends the player there. */
export const useWalletHandoff = create<WalletHandoff>(set => ({
  set,
  consume: () => set({ draftOrder: undefined, accountId: undefined, shortfall: undefined }),
}))
