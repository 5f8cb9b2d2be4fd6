/*
 * Merges the initial values of a ticket with what the player has changed, and offers `edit` to
 * change more. The ticket stores a price exactly as typed, together with its odds format, and it
 * is converted only when read, so switching formats back and forth adds no rounding to the stored
 * text.
 */
import { centsToOddsInput, parseOddsToCents, useOddsFormat } from '@quorvex/exchange/odds'
import { defaultExpiryFor } from '@quorvex/exchange/orders'
import type { SlipSelection } from '@quorvex/exchange/slip'
import type { OddsFormat } from '@quorvex/frame/player'
import { initialPriceText } from './fields/entries'
import {
  changeTicket,
  opponentOf,
  type TicketChanges,
  type TicketEntries,
  useTicket,
} from './tickets'

/** The initial values of a ticket. */
type InitialEntries = Pick<TicketEntries, 'type'> &
  Partial<Pick<TicketEntries, 'line' | 'amount'>> & { cents: number }

export function useTicketEntries(selection: SlipSelection, { cents, ...initial }: InitialEntries) {
  const format = useOddsFormat()
  const ticket = useTicket(selection)
  const { changes } = ticket
  const { scheduledAt } = selection
  // The order matters: stored changes override the initial values, and the fields after them
  // settle their own fallbacks.
  const entries: TicketEntries & TicketChanges = {
    amount: '',
    maxText: '',
    expiry: defaultExpiryFor(scheduledAt),
    ...initial,
    ...changes,
    line: changes.line ?? initial.line ?? '',
    price: convertPrice(format, changes) ?? initialPriceText(cents, format),
    format,
    scheduledAt: scheduledAt ?? changes.scheduledAt,
  }
  const edit = (change: TicketChanges) =>
    changeTicket(selection, ticket => ({
      ...ticket,
      changes: {
        ...ticket.changes,
        ...change,
        format: change.price === undefined ? ticket.changes.format : format,
      },
    }))
  return { format, entries, opponent: opponentOf(ticket), edit }
}

/** Converts a typed price if the player has switched to another odds format since. */
function convertPrice(format: OddsFormat, { price, format: typedIn = format }: TicketChanges) {
  // An undefined price makes the caller fall back to the initial one. A price cleared in the
  // current format is returned as it is, so the field stays empty instead of refilling.
  if (price === undefined || typedIn === format) return price
  return centsToOddsInput(parseOddsToCents(price, typedIn), format)
}
