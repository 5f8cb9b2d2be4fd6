import {
  type ChallengeTarget,
  type ExpiryConfig,
  type SlipSelection,
  useChallengeIntent,
  useSlip,
} from '@quorvex/exchange/slip'
import type { OddsFormat } from '@quorvex/frame/player'
import { resetWithPlayerSession } from '@quorvex/frame/session'
import { create } from 'zustand'
import type { OrderAnswer } from '../flow/OrderFlow'
import type { SentOrder } from '../flow/sentOrder'

/** The values that the player can enter on a ticket. Numbers are stored as typed text. */
export type TicketEntries = {
  type: 'market' | 'limit'
  price: string
  line: string
  amount: string
  /** The amount that the "Max" button entered. While the amount is unchanged, the whole position is sold. */
  maxText: string
  expiry: ExpiryConfig
}

/** The player's changes to a ticket, and the odds format in which they typed the price. */
export type TicketChanges = Partial<TicketEntries> & {
  format?: OddsFormat
  /** When the contest starts. Kept from an earlier selection, because some screens don't know the time. */
  scheduledAt?: string
  /**
   * The player chosen on the ticket as the only one who may take the order. Null offers it to everyone, and
   * undefined leaves the choice to `target`.
   */
  opponent?: ChallengeTarget | null
}

export type Ticket = {
  changes: TicketChanges
  /** The opponent whom the player had already decided to challenge when they selected the outcome. */
  target?: ChallengeTarget
  /** Counts the attempts to send the order. Each gets a new swipe control, because one confirms only once. */
  attempt: number
  sent?: SentOrder
  answer?: OrderAnswer
  /** The player has seen the outcome of the order. */
  isSeen?: boolean
  /** The order was refused after the player had closed the ticket. Reopening it restores its entries. */
  wasRefused?: boolean
}

const NEW_TICKET: Ticket = { changes: {}, attempt: 1 }

/**
 * All tickets, with the orders that were sent from them. They are stored outside the components because a
 * ticket is remounted when the phone is rotated, and an order continues after its ticket is closed.
 */
const useTickets = create<Record<string, Ticket | undefined>>(() => ({}))

export function useTicket(selection: SlipSelection): Ticket {
  return useTickets(tickets => tickets[ticketKey(selection)]) ?? NEW_TICKET
}

/** Returns the current ticket, which may be newer than the last render. */
export function ticketOf(selection: SlipSelection): Ticket {
  return useTickets.getState()[ticketKey(selection)] ?? NEW_TICKET
}

export function changeTicket(selection: SlipSelection, change: (ticket: Ticket) => Ticket) {
  const key = ticketKey(selection)
  useTickets.setState(tickets => ({ [key]: change(tickets[key] ?? NEW_TICKET) }))
}

export function opponentOf({ changes, target }: Ticket): ChallengeTarget | undefined {
  return changes.opponent === undefined ? target : (changes.opponent ?? undefined)
}

/** Whether the ticket is open. Its selection stays in the slip until the closing animation has ended. */
export function isTicketOpen(selection: SlipSelection): boolean {
  return useSlip.getState().open && isInSlip(selection)
}

/** Runs the function once the player has closed the ticket, or immediately if they already have. */
export function onceClosed(selection: SlipSelection, run: () => void) {
  if (!isInSlip(selection)) return run()
  const stop = useSlip.subscribe(() => {
    if (isInSlip(selection)) return
    stop()
    run()
  })
}

function isInSlip(selection: SlipSelection): boolean {
  return useSlip.getState().selections.some(other => ticketKey(other) === ticketKey(selection))
}

/** Buying and selling the same outcome are two separate tickets. */
function ticketKey({ action, order_context_hash }: SlipSelection): string {
  return `${action} ${order_context_hash}`
}

type Slip = ReturnType<typeof useSlip.getState>

/**
 * Starts a new ticket when the player selects an outcome. An existing ticket for that outcome is kept if it
 * is still in the slip, if its order has no response yet, or if its order was refused after it was closed.
 */
function handleSelection({ selections }: Slip, before: Slip) {
  const [selected] = selections
  if (!selected || selections === before.selections) return
  const [last] = before.selections
  const wasInSlip = last !== undefined && ticketKey(last) === ticketKey(selected)
  const isSale = selected.action === 'sell'
  const target = (!isSale && useChallengeIntent.getState().target) || undefined

  changeTicket(selected, ticket => {
    if (ticket.sent && (wasInSlip || !ticket.answer)) return ticket
    // Deciding to challenge somebody else overrides the opponent who was chosen on the ticket.
    const hasNewTarget = target !== undefined && target !== ticket.target
    if (wasInSlip) {
      const opponent = hasNewTarget ? undefined : ticket.changes.opponent
      // The newly picked price is for the outcome's original line. So remove
      // the line that the player typed.
      return { ...ticket, target, changes: { ...ticket.changes, opponent, line: undefined } }
    }
    // If the last order was refused, restore its entries. But a tap on an order book price sets a new
    // amount, so it starts a new ticket.
    if (ticket.wasRefused && !selected.intent && !hasNewTarget)
      return { ...ticket, wasRefused: false }
    // While the ticket is open beside the page, the opponent chosen there also applies to the next outcome.
    const keepsOpponent = last && before.open && !isSale && !target
    const opponent = keepsOpponent ? ticketOf(last).changes.opponent : undefined
    return { ...NEW_TICKET, target, changes: { opponent } }
  })
}

useSlip.subscribe(handleSelection)
// This module is loaded on demand, so the player may have selected an outcome before it subscribed.
handleSelection(useSlip.getState(), useSlip.getInitialState())

resetWithPlayerSession(useTickets)
