import { type ExpiryConfig, type SlipSelection, useSlip } from '@quorvex/exchange/slip'
import type { OddsFormat } from '@quorvex/frame/player'
import { endsWithTurn } from '@quorvex/frame/session'
import { create } from 'zustand'
import type { OrderAnswer, SentOrder } from '../flow/OrderFlow'

/** What the player sets up in a ticket. Numbers are text, as they are typed. */
export type Terms = {
  type: 'market' | 'limit'
  price: string
  line: string
  amount: string
  /** What "Max" entered: while that stands, all is sold. */
  maxText: string
  expiry: ExpiryConfig
}

export type Ticket = {
  /** What the player has changed, and how prices were written then. */
  changes: Partial<Terms> & { format?: OddsFormat }
  /** Tells one attempt's swipe from the next one's: a swipe confirms once. */
  attempt: number
  sent?: SentOrder
  answer?: OrderAnswer
  /** Its order was refused after the player had closed it: they find it again as it was. */
  isReturned?: boolean
}

const UNTOUCHED: Ticket = { changes: {}, attempt: 1 }

/**
 * All that is done in tickets, and the orders that went out from them. A turned phone shows a ticket in another
 * frame, and an order goes on while its ticket is closed: what draws a ticket can't hold it.
 */
const useTickets = create<Record<string, Ticket | undefined>>(() => ({}))

export function useTicket(selection: SlipSelection): Ticket {
  return useTickets(tickets => tickets[keyOf(selection)]) ?? UNTOUCHED
}

/** What went out from it and still shows, whatever has been drawn by now. */
export function sentFrom(selection: SlipSelection): SentOrder | undefined {
  return useTickets.getState()[keyOf(selection)]?.sent
}

export function changeTicket(selection: SlipSelection, change: (ticket: Ticket) => Ticket) {
  const key = keyOf(selection)
  useTickets.setState(tickets => ({ [key]: change(tickets[key] ?? UNTOUCHED) }))
}

/** Whether the slip still holds what the ticket is for. */
export function isInSlip(selection: SlipSelection): boolean {
  return useSlip.getState().selections.some(held => keyOf(held) === keyOf(selection))
}

/** A sale and a buy of one outcome are two tickets. */
function keyOf({ action, order_context_hash }: SlipSelection): string {
  return `${action} ${order_context_hash}`
}

// Whoever picks an outcome gets a new ticket, unless its last order has no answer yet.
useSlip.subscribe(({ selections: [picked] }, { selections: [before] }) => {
  if (!picked || (before && keyOf(before) === keyOf(picked))) return
  changeTicket(picked, ticket => {
    if (ticket.sent && !ticket.answer) return ticket
    return ticket.isReturned ? { ...ticket, isReturned: false } : UNTOUCHED
  })
})

// A visitor sends nothing: what lasts here is from whoever was signed in before, whatever a visitor has typed since.
endsWithTurn(useTickets, { made: () => undefined })
