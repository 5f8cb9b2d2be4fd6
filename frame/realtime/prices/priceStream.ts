import { getPricesForHashes } from '@quorvex/api'
import { useOnForeground } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useState } from 'react'
import { usePush, useSocket } from '../socket/useSocket'
import { hashesOf, usePriceStore } from './priceStore'

/** As many as the service answers for at once. */
const CHUNK = 500

/** A request that failed is sent again after this time. */
const TRY_AGAIN_MS = 10_000

/** Fills the price store for the whole app: mounted once, beside the screens. */
export function usePriceStream() {
  const { ready } = useApi()
  const { joinPrices, onOpen } = useSocket()
  const key = usePriceStore(store => store.key)
  const [{ watch, askAnew }] = useState(priceReader)

  usePush('prices', ({ prices }) => usePriceStore.getState().apply(prices))
  useEffect(() => joinPrices(hashesOf(key)), [joinPrices, key])

  // A screen need not wait for the first push.
  useEffect(() => {
    if (ready) watch(hashesOf(key))
  }, [ready, key, watch])
  useOnForeground(askAnew)
  // What changed while the line was down is pushed to nobody.
  useEffect(() => onOpen(askAnew), [onOpen, askAnew])
}

/** Asks for the prices of watched outcomes: once, unless the request fails. */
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
        // Pushes bring these prices too.
        for (const hash of chunk) asked.delete(hash)
        clearTimeout(nextTry)
        nextTry = setTimeout(askForMissing, TRY_AGAIN_MS)
      }
    }
  }

  return {
    watch(hashes: string[]) {
      watched = new Set(hashes)
      // Nobody tells of the others, and they may be watched again.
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
  // What was pushed meanwhile is newer than the answer.
  apply(
    answer.prices?.filter(({ order_context_hash: hash }) => prices.get(hash) === before.get(hash)),
  )
}
