import { getPricesForHashes } from '@quorvex/api'
import { useOnForeground } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useState } from 'react'
import { usePush, useSocket } from '../socket/useSocket'
import { splitHashes, usePriceStore } from './priceStore'

/** The most outcomes that the service accepts in one request. */
const MAX_OUTCOMES = 500

/** A request that failed is sent again after this time. */
const RETRY_MS = 10_000

/** Keeps the price store up to date. Mounted once for the whole app. */
export function usePriceStream() {
  const { ready } = useApi()
  const { joinPrices, onOpen } = useSocket()
  const key = usePriceStore(store => store.watchedKey)
  const [{ watch, refetchAll }] = useState(createPriceFetcher)

  usePush('prices', ({ prices }) => usePriceStore.getState().apply(prices))
  useEffect(() => joinPrices(splitHashes(key)), [joinPrices, key])

  // Fetch the prices too, because the first push may take a while.
  useEffect(() => {
    if (ready) watch(splitHashes(key))
  }, [ready, key, watch])
  useOnForeground(refetchAll)
  // Price changes while the socket was disconnected are never pushed.
  useEffect(() => onOpen(refetchAll), [onOpen, refetchAll])
}

/** Fetches the price of each watched outcome once, and again if the request fails. */
function createPriceFetcher() {
  let watched = new Set<string>()
  let requested = new Set<string>()
  let retryTimer: ReturnType<typeof setTimeout> | undefined

  const fetchMissing = async () => {
    const missing = [...watched].filter(hash => !requested.has(hash))
    for (const hash of missing) requested.add(hash)
    for (let start = 0; start < missing.length; start += MAX_OUTCOMES) {
      const chunk = missing.slice(start, start + MAX_OUTCOMES)
      try {
        await fetchPrices(chunk)
      } catch {
        // No error message, because pushes bring these prices too.
        for (const hash of chunk) requested.delete(hash)
        clearTimeout(retryTimer)
        retryTimer = setTimeout(fetchMissing, RETRY_MS)
      }
    }
  }

  return {
    watch(hashes: string[]) {
      watched = new Set(hashes)
      // No pushes arrive for outcomes that aren't watched any more. If one is watched again,
      // its price must be fetched again.
      for (const hash of requested) if (!watched.has(hash)) requested.delete(hash)
      void fetchMissing()
    },
    refetchAll() {
      requested = new Set()
      void fetchMissing()
    },
  }
}

async function fetchPrices(hashes: string[]) {
  const { prices, apply } = usePriceStore.getState()
  const before = new Map(hashes.map(hash => [hash, prices.get(hash)]))
  const response = await getPricesForHashes(hashes)
  // Prices that were pushed meanwhile are newer than the response.
  apply(
    response.prices?.filter(
      ({ order_context_hash: hash }) => prices.get(hash) === before.get(hash),
    ),
  )
}
