import type { MarketType, OrderContextHash } from '@quorvex/api'
import { endsWithTurn } from '@quorvex/frame/session'
import { tabStorage } from '@quorvex/platform/tabStorage'
import { create, type StateCreator } from 'zustand'
import { createJSONStorage, persist } from 'zustand/middleware'
import type { Terms } from './terms'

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
  /** Counts the tickets: each begins with an outcome that is put in. */
  ticket: number
  /** What became of its order. What is picked after one that left begins another ticket. */
  order?: 'sent' | 'refused'
  /** What the parlay builder asks for each leg. */
  legPrices: Prices
  /** The limit price that the ticket is drafting. The ladder marks it, and may change it. */
  draftPrices: Prices
  open: boolean
  /** What the player has changed in the ticket, which goes while they are away. The rest follows from the selection. */
  chosen: Partial<Terms>
  /** The player is signing in or adding funds, and comes back for the selection. */
  awaitsPlayer: boolean
  /** Puts an outcome in to be bought and opens the slip, or takes it out again. */
  toggle: (selection: SlipSelection) => void
  /**
   * Puts an outcome in. One that is there already, and wasn't sent, takes the price that was picked now, and
   * keeps its draft and what else the player chose.
   */
  select: (selection: SlipSelection) => void
  presentSell: (selection: SlipSelection) => void
  remove: (hash: OrderContextHash) => void
  /** The outcome waits to be bought. */
  has: (hash: OrderContextHash) => boolean
  setLegPrice: (hash: OrderContextHash, price: number) => void
  /** No price, or none above 0, ends the draft. */
  setDraftPrice: (hash: OrderContextHash, price?: number) => void
  choose: (change: Partial<Terms>) => void
  noteOrder: (order: Slip['order']) => void
  present: () => void
  /** Hides the slip while the player is away for it. */
  awaitPlayer: (asItStands: Partial<Terms>) => void
  /** Hides the slip, which keeps its selection. */
  close: () => void
  clear: () => void
}

const NAME = 'slip'

const EMPTY = {
  selections: [],
  order: undefined,
  legPrices: {},
  draftPrices: {},
  chosen: {},
  open: false,
  awaitsPlayer: false,
}

const slip: StateCreator<Slip> = (set, get) => {
  const put = (selection: SlipSelection) =>
    set(({ ticket }) => ({ ...EMPTY, ticket: ticket + 1, selections: [selection], open: true }))

  return {
    ...EMPTY,
    ticket: 0,
    toggle: selection => {
      const hash = selection.order_context_hash
      if (get().has(hash) && !get().order) get().remove(hash)
      else get().select(selection)
    },
    select: selection => {
      if (get().order === 'sent' || !get().has(selection.order_context_hash)) return put(selection)
      const { type: _type, price: _price, line: _line, amount, ...others } = get().chosen
      const chosen = amount ? { ...others, amount } : others
      set({ selections: [selection], order: undefined, chosen, open: true, awaitsPlayer: false })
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
      set(({ draftPrices }) => ({ draftPrices: withPrice(draftPrices, hash, price) })),
    choose: change => set(({ chosen }) => ({ chosen: { ...chosen, ...change } })),
    noteOrder: order => set({ order }),
    present: () => set({ open: true, awaitsPlayer: false }),
    awaitPlayer: asItStands => {
      get().choose(asItStands)
      set({ open: false, awaitsPlayer: true })
    },
    close: () => set({ open: false }),
    clear: () => set(EMPTY),
  }
}

/**
 * The bet slip, where an outcome waits to be traded. A slip that awaits its player also does so when the page is
 * reloaded in the meantime.
 */
export const useSlip = create<Slip>()(
  persist(slip, {
    name: NAME,
    storage: createJSONStorage(() => tabStorage),
    partialize: ({ awaitsPlayer, selections, chosen }) =>
      awaitsPlayer ? { awaitsPlayer, selections, chosen } : {},
  }),
)

// A ticket stays with the player who began it, whoever changes it: it may hold their opponent and their stake.
endsWithTurn(useSlip, { made: ({ ticket }) => ticket, keptAs: NAME })

/** Whether the player is busy with the slip: emptied by a second tap, it may still be open. */
export function useSlipIsOpen(): boolean {
  return useSlip(({ open, selections }) => open && selections.length > 0)
}

function withPrice(prices: Prices, hash: OrderContextHash, price = 0): Prices {
  const { [hash]: before, ...others } = prices
  if (price > 0) return price === before ? prices : { ...others, [hash]: price }
  return before === undefined ? prices : others
}
