import { useSlip } from '@quorvex/exchange/slip'
import { useState } from 'react'
import { ParlayContent } from '../parlays/ParlayContent'
import { BLANK } from './blank'
import { BuyTicket } from './buy/BuyTicket'
import type { OrderTicketProps } from './props'
import { SaleTicket } from './sell/SaleTicket'

/** Turns an outcome into an order, and several into a parlay. Each other outcome starts it anew. */
export function OrderTicket(props: OrderTicketProps) {
  const { selection } = props
  const { order_context_hash: hash } = selection
  const isBlank = selection === BLANK
  const [first, setFirst] = useState<string>()
  if (first === undefined && !isBlank) setFirst(hash)
  const isParlay = useSlip(({ selections }) => selections.length > 1)
  if (isParlay) return <ParlayContent onClose={props.onClose} />

  // The blank ticket becomes the first outcome's.
  const key = isBlank || hash === first ? 'first' : hash
  if (selection.action === 'sell') return <SaleTicket key={key} {...props} />
  return <BuyTicket key={key} {...props} />
}
