import type { ItemOrder } from '@quorvex/api'
import { create } from 'zustand'

type Handoff = {
  /** An order with which the wallet's checkout continues. */
  draftOrder?: ItemOrder
  /** The payment account that is preselected there. */
  accountId?: string
  /** How many dollars the player lacks for what they were about to buy. */
  shortfall?: number
}

type WalletHandoff = Handoff & {
  set: (fields: Handoff) => void
  /** Empties the store, so that the data is used only once. */
  consume: () => void
}

/** Data that a screen passes to the wallet when it sends the player there. */
export const useWalletHandoff = create<WalletHandoff>(set => ({
  set,
  consume: () => set({ draftOrder: undefined, accountId: undefined, shortfall: undefined }),
}))
