import type { MarketType, OrderContextHash } from '@quorvex/api'
import { endsWithTurn } from '@quorvex/frame/session'
import { create } from 'zustand'

/** One outcome that waits in the slip to be traded. */
export type SlipSelection = {
  order_context_hash: OrderContextHash
  /** A fraction of a dollar; 0 when nobody has named a price. */
  price: number
  title: string
  marketDescription: string
  contestTitle: string
  /** When the contest starts: how long an order stays follows from it. */
  scheduledAt?: string
  /** "away", "home", "over", "under", "yes", "no" or another word of the service. */
  side: string
  /** Dollars offered at this price. */
  available: number
  /** There is something to take. */
  liquid: boolean
  requiresLine?: boolean
  line?: number
  /** A price picked on the ladder opens the ticket on a limit order … */
  intent?: 'limit'
  /** … for the dollars that wait there. */
  takeAmount?: number
  /** A held position is sold. Only `presentSell` sets it. */
  action?: 'sell'
  /** The book that a sold position is in. */
  unit?: MarketType
}

type Prices = Record<OrderContextHash, number>

type Slip = {
  /** One selection at most: a new one takes the place of the last. */
  selections: SlipSelection[]
  /** What the parlay builder asks for each leg. */
  legPrices: Prices
  /** The limit price that the ticket is drafting. The ladder marks it, and may change it. */
  draftPrices: Prices
  open: boolean
  /** Puts an outcome in to be bought and opens the slip, or takes it out again. */
  toggle: (selection: SlipSelection) => void
  /** Puts an outcome in. One that is there stays as it is: its ticket only hears that it was picked anew. */
  select: (selection: SlipSelection) => void
  presentSell: (selection: SlipSelection) => void
  remove: (hash: OrderContextHash) => void
  /** The outcome waits to be bought. */
  has: (hash: OrderContextHash) => boolean
  setLegPrice: (hash: OrderContextHash, price: number) => void
  /** No price, or none above 0, ends the draft. */
  setDraftPrice: (hash: OrderContextHash, price?: number) => void
  present: () => void
  /** Hides the slip, which keeps its selection. */
  close: () => void
  clear: () => void
}

const EMPTY = {
  selections: [],
  legPrices: {},
  draftPrices: {},
  open: false,
}

/** The bet slip, where an outcome waits to be traded. */
export const useSlip = create<Slip>()((set, get) => {
  const put = (selection: SlipSelection) => set({ ...EMPTY, selections: [selection], open: true })
  const holds = (hash: OrderContextHash) =>
    get().selections.some(selection => selection.order_context_hash === hash)

  return {
    ...EMPTY,
    toggle: selection => {
      const hash = selection.order_context_hash
      if (holds(hash)) get().remove(hash)
      else put(selection)
    },
    select: selection => {
      if (holds(selection.order_context_hash)) set({ selections: [...get().selections] })
      else put(selection)
    },
    presentSell: selection => put({ ...selection, action: 'sell' }),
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
    clear: () => set(EMPTY),
  }
})

// A ticket stays with the player who began it.
endsWithTurn(useSlip)

/** Whether the player is busy with the slip: emptied by a second tap, it may still be open. */
export function useSlipIsOpen(): boolean {
  return useSlip(({ open, selections }) => open && selections.length > 0)
}

function withPrice(prices: Prices, hash: OrderContextHash, price = 0): Prices {
  const { [hash]: before, ...others } = prices
  if (price > 0) return price === before ? prices : { ...others, [hash]: price }
  return before === undefined ? prices : others
}
