import type { MarketType, OrderContextHash } from '@quorvex/api'
import { resetWithPlayerSession } from '@quorvex/frame/session'
import { create } from 'zustand'

/** The outcome in the bet slip, with what the page showed about it where it was picked. */
export type SlipSelection = {
  order_context_hash: OrderContextHash
  /** As a fraction of a dollar. 0 if there is no price. */
  price: number
  title: string
  marketDescription: string
  contestTitle: string
  /** When the contest starts. The default expiry of an order depends on it. */
  scheduledAt?: string
  /** "away", "home", "over", "under", "yes", "no" or another value. */
  side: string
  /** Dollars offered at this price. */
  available: number
  /** Whether there is an offer to trade with. */
  liquid: boolean
  requiresLine?: boolean
  line?: number
  /** Set if the player picked a price in the order book: the ticket then starts as a limit order. */
  intent?: 'limit'
  /** The suggested amount for that order: the dollars on offer up to that price. */
  takeAmount?: number
  /** Set if a held position is sold. Only `presentSell` sets it. */
  action?: 'sell'
  /** Whether the position that is sold was bought with real money or practice coins. */
  unit?: MarketType
}

type Prices = Record<OrderContextHash, number>

type Slip = {
  /** At most one. A new selection replaces it. */
  selections: SlipSelection[]
  /** The prices that the player has entered for the legs of a parlay. */
  legPrices: Prices
  /**
   * The limit price that the player is entering in the order ticket. The order book marks it, and a tap there
   * can change it.
   */
  draftPrices: Prices
  open: boolean
  /** Selects an outcome to buy and opens the slip, or removes the outcome if it is selected already. */
  toggle: (selection: SlipSelection) => void
  /**
   * Selects an outcome to buy and opens the slip. If it is selected already, it stays unchanged, but
   * subscribers are notified that it was picked again.
   */
  select: (selection: SlipSelection) => void
  presentSell: (selection: SlipSelection) => void
  remove: (hash: OrderContextHash) => void
  /** Whether the outcome is selected to be bought. */
  has: (hash: OrderContextHash) => boolean
  setLegPrice: (hash: OrderContextHash, price: number) => void
  /** Without a price above 0, this removes the draft. */
  setDraftPrice: (hash: OrderContextHash, price?: number) => void
  present: () => void
  /** Closes the slip, but keeps its selection. */
  close: () => void
  clear: () => void
}

const EMPTY_SLIP = {
  selections: [],
  legPrices: {},
  draftPrices: {},
  open: false,
}

/** The store of the bet slip. */
export const useSlip = create<Slip>()((set, get) => {
  const setSelection = (selection: SlipSelection) =>
    set({ ...EMPTY_SLIP, selections: [selection], open: true })
  const isSelected = (hash: OrderContextHash) =>
    get().selections.some(selection => selection.order_context_hash === hash)

  return {
    ...EMPTY_SLIP,
    toggle: selection => {
      const hash = selection.order_context_hash
      if (isSelected(hash)) get().remove(hash)
      else setSelection(selection)
    },
    select: selection => {
      if (isSelected(selection.order_context_hash)) set({ selections: [...get().selections] })
      else setSelection(selection)
    },
    presentSell: selection => setSelection({ ...selection, action: 'sell' }),
    remove: hash =>
      set(({ selections, legPrices }) => ({
        selections: selections.filter(selection => selection.order_context_hash !== hash),
        legPrices: withPrice(legPrices, hash, undefined),
      })),
    has: hash =>
      get().selections.some(
        selection => selection.order_context_hash === hash && selection.action !== 'sell',
      ),
    setLegPrice: (hash, price) =>
      set(({ legPrices }) => ({ legPrices: withPrice(legPrices, hash, price) })),
    setDraftPrice: (hash, price) =>
      set(slip => {
        const draftPrices = withPrice(slip.draftPrices, hash, price)
        return draftPrices === slip.draftPrices ? slip : { draftPrices }
      }),
    present: () => set({ open: true }),
    close: () => set({ open: false }),
    clear: () => set(EMPTY_SLIP),
  }
})

// The next player must not see this player's selection.
resetWithPlayerSession(useSlip)

/**
 * Whether the slip shows an order ticket. `open` alone doesn't tell: it stays true when a second tap removes
 * the selection.
 */
export function useIsSlipOpen(): boolean {
  return useSlip(({ open, selections }) => open && selections.length > 0)
}

function withPrice(prices: Prices, hash: OrderContextHash, price = 0): Prices {
  const { [hash]: before, ...others } = prices
  if (price > 0) return price === before ? prices : { ...others, [hash]: price }
  return before === undefined ? prices : others
}
