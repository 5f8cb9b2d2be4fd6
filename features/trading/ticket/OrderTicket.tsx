import { useSlip } from '@quorvex/exchange/slip'
import { useState } from 'react'
import { ParlayContent } from '../parlays/ParlayContent'
import { BLANK_SELECTION } from './blankSelection'
import { BuyTicket } from './buy/BuyTicket'
import type { OrderTicketProps } from './props'
import { SaleTicket } from './sell/SaleTicket'

/**
 * The ticket for the selected outcome, or a parlay builder if there are several. Selecting another outcome
 * mounts a new ticket.
 */
export function OrderTicket(props: OrderTicketProps) {
  const { selection } = props
  const { order_context_hash: hash } = selection
  const isBlank = selection === BLANK_SELECTION
  const [firstHash, setFirstHash] = useState<string>()
  if (firstHash === undefined && !isBlank) setFirstHash(hash)
  const isParlay = useSlip(({ selections }) => selections.length > 1)
  if (isParlay) return <ParlayContent onClose={props.onClose} />

  // The first outcome reuses the blank ticket, which was rendered before a price was tapped.
  const key = isBlank || hash === firstHash ? 'first' : hash
  if (selection.action === 'sell') return <SaleTicket key={key} {...props} />
  return <BuyTicket key={key} {...props} />
}
