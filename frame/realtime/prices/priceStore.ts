import type { PriceQuote } from '@quorvex/api'
import { useEffect } from 'react'
import { create } from 'zustand'
import { shallow, useShallow } from 'zustand/shallow'
import { oncePerFrame } from './oncePerFrame'

type PriceStore = {
  /**
   * The last known price of each outcome. The map is mutated, because it may hold thousands of them. So
   * select single quotes, not the map. A quote is replaced only when it changes.
   */
  prices: Map<string, PriceQuote>
  /** How many screens watch each outcome. */
  watchers: Map<string, number>
  /** The watched outcomes, joined into one string. */
  watchedKey: string
  apply: (quotes?: PriceQuote[]) => void
  watch: (hashes: string[]) => void
  unwatch: (hashes: string[]) => void
}

/**
 * The live prices. Subscribers are notified once per frame at most, and only the components
 * whose price has changed re-render.
 */
export const usePriceStore = create<PriceStore>(set => {
  const prices = new Map<string, PriceQuote>()
  const watchers = new Map<string, number>()
  const notifyPriceChange = oncePerFrame(() => set({}))
  const updateWatchedKey = oncePerFrame(() => set({ watchedKey: joinHashes([...watchers.keys()]) }))

  const changeWatcherCount = (hashes: string[], change: 1 | -1) => {
    for (const hash of hashes) {
      const count = (watchers.get(hash) ?? 0) + change
      if (count > 0) watchers.set(hash, count)
      else watchers.delete(hash)
    }
    updateWatchedKey()
  }

  return {
    prices,
    watchers,
    watchedKey: '',
    apply(quotes = []) {
      for (const quote of quotes) {
        const hash = quote.order_context_hash
        if (!hash) continue
        const before = prices.get(hash)
        // If the quote leaves out a side, nobody offers a price there any more.
        const updated = { ...before, best_price: undefined, best_bid: undefined, ...quote }
        if (shallow(before, updated)) continue
        prices.set(hash, updated)
        notifyPriceChange()
      }
    },
    watch: hashes => changeWatcherCount(hashes, 1),
    unwatch: hashes => changeWatcherCount(hashes, -1),
  }
})

/** Subscribes to the live prices of these outcomes while the component is mounted. */
export function useWatchPrices(hashes: (string | undefined)[]) {
  const key = joinHashes(hashes)
  useEffect(() => {
    const watched = splitHashes(key)
    const { watch, unwatch } = usePriceStore.getState()
    watch(watched)
    return () => unwatch(watched)
  }, [key])
}

export function usePrice(hash: string | undefined): PriceQuote | undefined {
  return usePriceStore(({ prices }) => (hash ? prices.get(hash) : undefined))
}

/** Returns the known prices of these outcomes. To keep them live, the caller also needs `useWatchPrices`. */
export function usePrices(hashes: string[]): Map<string, PriceQuote> {
  return usePriceStore(
    useShallow(({ prices }) => {
      const known = new Map<string, PriceQuote>()
      for (const hash of hashes) {
        const quote = prices.get(hash)
        if (quote) known.set(hash, quote)
      }
      return known
    }),
  )
}

export function splitHashes(key: string): string[] {
  // `''.split(',')` would return one empty string.
  return key ? key.split(',') : []
}

/** Returns the same string for the same outcomes, whatever their order. */
function joinHashes(hashes: (string | undefined)[]): string {
  return [...new Set(hashes)]
    .flatMap(hash => hash || [])
    .sort((one, other) => (one < other ? -1 : 1))
    .join(',')
}
