import type { OrderContextHash, PriceQuote } from '@quorvex/api'
import { type OwnOrders, ownOrdersOn, useOwnOrders } from '@quorvex/exchange/books'
import { parseOutcomeKey } from '@quorvex/exchange/outcomes'
import { usePriceStore, useSocket } from '@quorvex/frame/realtime'
import { useQueries } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useShallow } from 'zustand/shallow'
import { orderbookQuery } from './queries'

type Quotes = Map<OrderContextHash, PriceQuote | undefined>

/**
 * Returns the best prices of other players for those outcomes whose best price may be the player's own order.
 * Live prices include the player's orders, so the next best price has to come from the order book. The value
 * is undefined until that has loaded.
 */
export function useOthersQuotes(hashes: OrderContextHash[]): Quotes {
  const ownOrders = useOwnOrders()
  const ownOrdersOf = (hash: OrderContextHash) => ownOrders[parseOutcomeKey(hash).contestId]
  const affected = usePriceStore(
    useShallow(({ prices }) =>
      hashes.filter(hash =>
        mayBeOwnOrder(prices.get(hash), ownOrdersOn(hash, ownOrdersOf(hash) ?? {})),
      ),
    ),
  )
  useOrderbookRooms(affected)
  return useQueries({
    queries: affected.map(hash => ({
      ...orderbookQuery(hash, ownOrdersOf(hash)),
      meta: { silent: true },
    })),
    combine: books =>
      new Map(
        affected.map((hash, index) => {
          const book = books[index]?.data
          return [hash, book && quoteOf(hash, book.levels[0]?.price, book.bids[0]?.price)]
        }),
      ),
  })
}

function useOrderbookRooms(hashes: OrderContextHash[]) {
  const { join, leave } = useSocket()
  const key = hashes.join()
  useEffect(() => {
    const joined = key ? key.split(',') : []
    for (const hash of joined) join('orderbook', hash)
    return () => {
      for (const hash of joined) leave('orderbook', hash)
    }
  }, [key, join, leave])
}

function quoteOf(order_context_hash: OrderContextHash, best_price?: number, best_bid?: number) {
  return { order_context_hash, best_price, best_bid }
}

function mayBeOwnOrder(quote: PriceQuote | undefined, { offers, bids }: OwnOrders): boolean {
  const { best_price = 0, best_bid = 1 } = quote ?? {}
  return (
    bids.some(({ price }) => price >= best_bid) || offers.some(({ price }) => price <= best_price)
  )
}
