import {
  type ChallengeTarget,
  type ExpiryConfig,
  type SlipSelection,
  useChallengeIntent,
  useSlip,
} from '@quorvex/exchange/slip'
import type { OddsFormat } from '@quorvex/frame/player'
import { endsWithTurn } from '@quorvex/frame/session'
import { create } from 'zustand'
import type { OrderAnswer } from '../flow/OrderFlow'
import type { SentOrder } from '../flow/sentOrder'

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

/** What the player has changed, and how prices were written then. */
export type Changes = Partial<Terms> & {
  format?: OddsFormat
  /** When the game begins: not every place where its outcomes are picked knows it. */
  scheduledAt?: string
  /** Whom the order is offered to; null for anybody, whomever the player had set out to challenge. */
  opponent?: ChallengeTarget | null
}

export type Ticket = {
  changes: Changes
  /** Whom the player had set out to challenge when they picked the outcome. */
  target?: ChallengeTarget
  /** Tells one attempt's swipe from the next one's: a swipe confirms once. */
  attempt: number
  sent?: SentOrder
  answer?: OrderAnswer
  /** The player has seen what became of the order. */
  isSeen?: boolean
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

/** The ticket as it is now, whatever has been drawn of it. */
export function ticketOf(selection: SlipSelection): Ticket {
  return useTickets.getState()[keyOf(selection)] ?? UNTOUCHED
}

export function changeTicket(selection: SlipSelection, change: (ticket: Ticket) => Ticket) {
  const key = keyOf(selection)
  useTickets.setState(tickets => ({ [key]: change(tickets[key] ?? UNTOUCHED) }))
}

export function opponentOf({ changes, target }: Ticket): ChallengeTarget | undefined {
  return changes.opponent === undefined ? target : (changes.opponent ?? undefined)
}

/** Whether the player still has the ticket before them: one that closes is in the slip a little longer. */
export function isShown(selection: SlipSelection): boolean {
  return useSlip.getState().open && isHeld(selection)
}

/** Runs as soon as the ticket is out of sight: now, or once the player has closed it. */
export function onceGone(selection: SlipSelection, run: () => void) {
  if (!isHeld(selection)) return run()
  const stop = useSlip.subscribe(() => {
    if (isHeld(selection)) return
    stop()
    run()
  })
}

function isHeld(selection: SlipSelection): boolean {
  return useSlip.getState().selections.some(held => keyOf(held) === keyOf(selection))
}

/** A sale and a buy of one outcome are two tickets. */
function keyOf({ action, order_context_hash }: SlipSelection): string {
  return `${action} ${order_context_hash}`
}

type Slip = ReturnType<typeof useSlip.getState>

/** Whoever picks an outcome gets a new ticket, unless its last order has no answer yet or was returned. */
function pick({ selections }: Slip, before: Slip) {
  const [picked] = selections
  if (!picked || selections === before.selections) return
  const [last] = before.selections
  const isAgain = last !== undefined && keyOf(last) === keyOf(picked)
  const isSale = picked.action === 'sell'
  const target = (!isSale && useChallengeIntent.getState().target) || undefined

  changeTicket(picked, ticket => {
    if (ticket.sent && (isAgain || !ticket.answer)) return ticket
    // Whoever has set out for somebody else since has changed their mind.
    const isForAnother = target !== undefined && target !== ticket.target
    if (isAgain) {
      const opponent = isForAnother ? undefined : ticket.changes.opponent
      // At a line that was typed before, the order would be for another outcome than the ladder's.
      return { ...ticket, target, changes: { ...ticket.changes, opponent, line: undefined } }
    }
    // A price of the ladder comes with its own amount.
    if (ticket.isReturned && !picked.intent && !isForAnother)
      return { ...ticket, isReturned: false }
    // Who was chosen in the ticket beside the page is challenged on the next outcome, too.
    const isForSame = last && before.open && !isSale && !target
    const opponent = isForSame ? ticketOf(last).changes.opponent : undefined
    return { ...UNTOUCHED, target, changes: { opponent } }
  })
}

useSlip.subscribe(pick)
// The first outcome may be picked before this code is here.
pick(useSlip.getState(), useSlip.getInitialState())

endsWithTurn(useTickets)
