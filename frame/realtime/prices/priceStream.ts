import { getPricesForHashes } from '@quorvex/api'
import { useOnForeground } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useEffectEvent, useRef } from 'react'
import { usePush, useSocket } from '../socket/useSocket'
import { hashesOf, usePriceStore } from './priceStore'

/** As many as the service answers for at once. */
const CHUNK = 500

/** Fills the price store for the whole app: mounted once, beside the screens. */
export function usePriceStream() {
  const { ready } = useApi()
  const { joinPrices, onOpen } = useSocket()
  const key = usePriceStore(store => store.key)
  const seeded = useRef(new Set<string>())

  usePush('prices', ({ prices }) => usePriceStore.getState().apply(prices))
  useEffect(() => joinPrices(hashesOf(key)), [joinPrices, key])

  // A screen need not wait for the first push.
  useEffect(() => {
    const watched = hashesOf(key)
    // Nobody tells of the others, and they may be watched again.
    seeded.current = new Set(watched.filter(hash => seeded.current.has(hash)))
    if (ready) void seedPrices(watched, seeded.current)
  }, [ready, key])
  const seedAgain = useEffectEvent(() => {
    seeded.current.clear()
    void seedPrices(hashesOf(key), seeded.current)
  })
  useOnForeground(seedAgain)
  // What changed while the line was down is pushed to nobody.
  useEffect(() => onOpen(() => seedAgain()), [onOpen])
}

/** Asks for the prices of outcomes that are new here. */
async function seedPrices(hashes: string[], seeded: Set<string>) {
  const missing = hashes.filter(hash => !seeded.has(hash))
  for (const hash of missing) seeded.add(hash)

  for (let start = 0; start < missing.length; start += CHUNK) {
    const chunk = missing.slice(start, start + CHUNK)
    const { prices, apply } = usePriceStore.getState()
    const before = new Map(chunk.map(hash => [hash, prices.get(hash)]))
    try {
      const answer = await getPricesForHashes(chunk)
      // What was pushed meanwhile is newer than the answer.
      apply(
        answer.prices?.filter(
          ({ order_context_hash: hash }) => prices.get(hash) === before.get(hash),
        ),
      )
    } catch {
      // Pushes bring these prices too; the next time they are asked for again.
      for (const hash of chunk) seeded.delete(hash)
    }
  }
}
