import { centsOf, isOrderPrice } from '@quorvex/exchange/money'
import { type SlipSelection, useSlip } from '@quorvex/exchange/slip'
import { useEffect, useEffectEvent } from 'react'
import { ticketOf } from './tickets'

/** Keeps the ticket's limit price, if it names one, and the ladder's mark on the same price. */
export function useDraftPrice(
  selection: SlipSelection,
  cents = 0,
  /** Another price was picked on the ladder. */
  onPick: (cents: number) => void,
) {
  const { order_context_hash: hash } = selection
  const price = isOrderPrice(cents) ? cents / 100 : undefined
  useEffect(() => {
    const { setDraftPrice } = useSlip.getState()
    setDraftPrice(hash, price)
    return () => setDraftPrice(hash)
  }, [hash, price])

  const follow = useEffectEvent((picked: number) => {
    if (centsOf(picked) === cents) return
    // An order that went out keeps its price.
    if (ticketOf(selection).sent) useSlip.getState().setDraftPrice(hash, price)
    else onPick(centsOf(picked))
  })
  useEffect(
    () =>
      useSlip.subscribe(({ draftPrices: { [hash]: picked } }, before) => {
        if (picked && picked !== before.draftPrices[hash]) follow(picked)
      }),
    [hash],
  )
}
