import type { SquaresOffer } from '@quorvex/api'
import { useEffect, useState } from 'react'
import { shallow } from 'zustand/shallow'

/** Longer than it takes a finger to come down on an offer that it was meant for. */
const LINGER_MS = 1_500

/** An offer as the page shows it. One that is gone can't be answered any more. */
export type ShownOffer = SquaresOffer & { isGone?: true }

/**
 * The offers of a board, each at its place. One that was withdrawn or taken stays there for a moment:
 * whoever was about to answer it must not answer the next one.
 */
export function useSteadyOffers(offers: SquaresOffer[]): ShownOffer[] {
  const [shown, setShown] = useState<ShownOffer[]>(offers)
  const next = withGone(shown, offers)
  if (next !== shown) setShown(next)
  const goneCount = next.filter(({ isGone }) => isGone).length
  useEffect(() => {
    if (goneCount === 0) return
    const timer = setTimeout(() => setShown(now => now.filter(offer => !offer.isGone)), LINGER_MS)
    return () => clearTimeout(timer)
  }, [goneCount])
  return next
}

export function withGone(shown: ShownOffer[], offers: SquaresOffer[]): ShownOffer[] {
  const current = new Map(offers.map(offer => [String(offer.squares_offer_v2_id), offer]))
  const known = shown.map(offer => {
    const id = String(offer.squares_offer_v2_id)
    const now = current.get(id) ?? { ...offer, isGone: true as const }
    current.delete(id)
    return shallow(now, offer) ? offer : now
  })
  const next = [...known, ...current.values()]
  return shallow(next, shown) ? shown : next
}
