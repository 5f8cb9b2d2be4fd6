import { useOddsFormat } from '@quorvex/exchange/odds'
import { useChallengeIntent } from '@quorvex/exchange/orders'
import { type SlipSelection, useSlip } from '@quorvex/exchange/slip'
import { useState } from 'react'
import { ParlayContent } from '../parlays/ParlayContent'
import { BuyTicket } from './buy/BuyTicket'
import { SaleTicket } from './sell/SaleTicket'

export type OrderTicketProps = {
  selection: SlipSelection
  /** Closes what holds the ticket, and empties the slip. */
  onClose: () => void
}

/** Turns an outcome into an order, and several into a parlay. Another outcome starts it anew. */
export function OrderTicket(props: OrderTicketProps) {
  const { order_context_hash, action } = props.selection
  const format = useOddsFormat()
  const [opponent, setOpponent] = useState(() => useChallengeIntent.getState().target ?? undefined)
  const isParlay = useSlip(({ selections }) => selections.length > 1)
  if (isParlay) return <ParlayContent onClose={props.onClose} />

  // A price typed in one format means another price in the next.
  const key = `${order_context_hash} in ${format}`
  if (action === 'sell') return <SaleTicket key={key} {...props} />
  return <BuyTicket key={key} {...props} opponent={opponent} onOpponent={setOpponent} />
}
