import { useSlip } from '@quorvex/exchange/slip'
import { useState } from 'react'
import { ParlayContent } from '../parlays/ParlayContent'
import { BLANK } from './blank'
import { BuyTicket } from './buy/BuyTicket'
import type { OrderTicketProps } from './props'
import { SaleTicket } from './sell/SaleTicket'
import { useOpponent } from './useOpponent'

/** Turns an outcome into an order, and several into a parlay. Each that is put into the slip starts it anew. */
export function OrderTicket(props: OrderTicketProps) {
  const { selection } = props
  const ticket = useSlip(slip => slip.ticket)
  const [first, setFirst] = useState<number>()
  if (first === undefined && selection !== BLANK) setFirst(ticket)
  const [opponent, setOpponent] = useOpponent()
  const isParlay = useSlip(({ selections }) => selections.length > 1)
  if (isParlay) return <ParlayContent onClose={props.onClose} />

  // The blank ticket becomes the first outcome's.
  const key = selection === BLANK || ticket === first ? 'first' : ticket
  if (selection.action === 'sell') return <SaleTicket key={key} {...props} />
  return <BuyTicket key={key} {...props} opponent={opponent} onOpponent={setOpponent} />
}
