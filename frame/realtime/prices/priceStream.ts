import { getPricesForHashes } from '@quorvex/api'
import { useOnForeground } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useState } from 'react'
import { usePush, useSocket } from '../socket/useSocket'
import { hashesOf, usePriceStore } from './priceStore'

/** The most outcomes that the service accepts in one request. */
const CHUNK = 500

/** A request that failed is sent again after this time. */
const TRY_AGAIN_MS = 10_000

/** Keeps the price store up to date. Mounted once for the whole app. */
export function usePriceStream() {
  const { ready } = useApi()
  const { joinPrices, onOpen } = useSocket()
  const key = usePriceStore(store => store.key)
  const [{ watch, askAnew }] = useState(priceReader)

  usePush('prices', ({ prices }) => usePriceStore.getState().apply(prices))
  useEffect(() => joinPrices(hashesOf(key)), [joinPrices, key])

  // Fetch the prices too, because the first push may take a while.
  useEffect(() => {
    if (ready) watch(hashesOf(key))
  }, [ready, key, watch])
  useOnForeground(askAnew)
  // Price changes while the socket was disconnected are never pushed.
  useEffect(() => onOpen(askAnew), [onOpen, askAnew])
}

/** Fetches the price of each watched outcome once, and again if the request fails. */
function priceReader() {
  let watched = new Set<string>()
  let asked = new Set<string>()
  let nextTry: ReturnType<typeof setTimeout> | undefined

  const askForMissing = async () => {
    const missing = [...watched].filter(hash => !asked.has(hash))
    for (const hash of missing) asked.add(hash)
    for (let start = 0; start < missing.length; start += CHUNK) {
      const chunk = missing.slice(start, start + CHUNK)
      try {
        await readPrices(chunk)
      } catch {
        // No error message, because pushes bring these prices too.
        for (const hash of chunk) asked.delete(hash)
        clearTimeout(nextTry)
        nextTry = setTimeout(askForMissing, TRY_AGAIN_MS)
      }
    }
  }

  return {
    watch(hashes: string[]) {
      watched = new Set(hashes)
      // No pushes arrive for outcomes that aren't watched any more. If one is watched again,
      // its price must be fetched again.
      for (const hash of asked) if (!watched.has(hash)) asked.delete(hash)
      void askForMissing()
    },
    askAnew() {
      asked = new Set()
      void askForMissing()
    },
  }
}

async function readPrices(hashes: string[]) {
  const { prices, apply } = usePriceStore.getState()
  const before = new Map(hashes.map(hash => [hash, prices.get(hash)]))
  const answer = await getPricesForHashes(hashes)
  // Prices that were pushed meanwhile are newer than the response.
  apply(
    answer.prices?.filter(({ order_context_hash: hash }) => prices.get(hash) === before.get(hash)),
  )
}
