import type { OrderContextHash } from '@quorvex/api'
import { centsOf, isOrderPrice } from '@quorvex/exchange/money'
import { useSlip } from '@quorvex/exchange/slip'
import { useEffect, useEffectEvent } from 'react'

type Draft = {
  /** Absent while the player names no price. */
  cents: number | undefined
  /** The outcome was picked anew on the ladder … */
  onPick: () => void
  /** … at this price. */
  onPrice: (cents: number) => void
}

/** Keeps the ticket's limit price and the ladder's mark on the same price. */
export function useDraftPrice(hash: OrderContextHash, { cents = 0, onPick, onPrice }: Draft) {
  useEffect(() => {
    const { setDraftPrice } = useSlip.getState()
    setDraftPrice(hash, isOrderPrice(cents) ? cents / 100 : undefined)
    return () => setDraftPrice(hash)
  }, [hash, cents])

  const pick = useEffectEvent(onPick)
  const follow = useEffectEvent((price: number) => {
    const picked = centsOf(price)
    if (picked !== cents) onPrice(picked)
  })
  useEffect(
    () =>
      useSlip.subscribe(({ selections, draftPrices }, before) => {
        const price = draftPrices[hash]
        const isHeld = selections.some(({ order_context_hash }) => order_context_hash === hash)
        if (isHeld && selections !== before.selections) pick()
        if (price && price !== before.draftPrices[hash]) follow(price)
      }),
    [hash],
  )
}
