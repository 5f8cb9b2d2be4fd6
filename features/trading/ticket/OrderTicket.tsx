import { useState } from 'react'
import { useChallengeIntent } from '../orders/useChallengeIntent'
import type { SlipSelection } from '../slip/useSlip'
import { useOddsFormat } from '../useOddsFormat'
import { BuyTicket } from './BuyTicket'
import { SaleTicket } from './SaleTicket'

export type OrderTicketProps = {
  selection: SlipSelection
  /** Closes what holds the ticket, and empties the slip. */
  onClose: () => void
}

/** Turns an outcome into an order. Another outcome starts it anew. */
export function OrderTicket(props: OrderTicketProps) {
  const { order_context_hash, action } = props.selection
  const format = useOddsFormat()
  const [opponent, setOpponent] = useState(() => useChallengeIntent.getState().target ?? undefined)
  // A price typed in one format means another price in the next.
  const key = `${order_context_hash} in ${format}`
  if (action === 'sell') return <SaleTicket key={key} {...props} />
  return <BuyTicket key={key} {...props} opponent={opponent} onOpponent={setOpponent} />
}
