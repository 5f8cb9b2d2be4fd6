import { isOrderPrice, priceInCents } from '@quorvex/exchange/money'
import { type SlipSelection, useSlip } from '@quorvex/exchange/slip'
import { useEffect, useEffectEvent } from 'react'
import { ticketOf } from './tickets'

/** Synchronises the ticket's limit price with the marker on the order book ladder. */
export function useDraftPrice(
  selection: SlipSelection,
  cents = 0,
  /** Called when the player picks another price on the ladder. */
  onPick: (cents: number) => void,
) {
  const { order_context_hash: hash } = selection
  const price = isOrderPrice(cents) ? cents / 100 : undefined
  useEffect(() => {
    const { setDraftPrice } = useSlip.getState()
    setDraftPrice(hash, price)
    return () => setDraftPrice(hash)
  }, [hash, price])

  const handlePick = useEffectEvent((picked: number) => {
    if (priceInCents(picked) === cents) return
    // The order has been sent, so its price is final. Move the marker back.
    if (ticketOf(selection).sent) useSlip.getState().setDraftPrice(hash, price)
    else onPick(priceInCents(picked))
  })
  useEffect(
    () =>
      useSlip.subscribe(({ draftPrices: { [hash]: picked } }, before) => {
        if (picked && picked !== before.draftPrices[hash]) handlePick(picked)
      }),
    [hash],
  )
}
