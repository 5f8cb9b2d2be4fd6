/*
 * Derives the field values of a ticket by laying the player's changes over the initial values.
 * Nothing is copied into local state: `edit` writes to the shared ticket, and the values are
 * worked out again on each render.
 */
import { centsToOddsInput, parseOddsToCents, useOddsFormat } from '@quorvex/exchange/odds'
import { defaultExpiryFor } from '@quorvex/exchange/orders'
import type { SlipSelection } from '@quorvex/exchange/slip'
import type { OddsFormat } from '@quorvex/frame/player'
import { startingPrice } from './fields/entries'
import { type Changes, changeTicket, opponentOf, type Terms, useTicket } from './tickets'

/** The initial values of a ticket. */
type First = Pick<Terms, 'type'> & Partial<Pick<Terms, 'line' | 'amount'>> & { cents: number }

export function useTerms(selection: SlipSelection, { cents, ...first }: First) {
  const format = useOddsFormat()
  const ticket = useTicket(selection)
  const { changes } = ticket
  const { scheduledAt } = selection
  // Later lines win, so `line`, `price` and `scheduledAt` must follow the spread of `changes`. The
  // selection's own start time beats a stored one.
  const entries: Terms & Changes = {
    amount: '',
    maxText: '',
    expiry: defaultExpiryFor(scheduledAt),
    ...first,
    ...changes,
    line: changes.line ?? first.line ?? '',
    price: priceIn(format, changes) ?? startingPrice(cents, format),
    format,
    scheduledAt: scheduledAt ?? changes.scheduledAt,
  }
  // The format is saved only along with a price. Otherwise, editing the amount after a switch of
  // format would relabel the old price.
  const edit = (change: Changes) =>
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
function priceIn(format: OddsFormat, { price, format: typedIn = format }: Changes) {
  if (price === undefined || typedIn === format) return price
  return centsToOddsInput(parseOddsToCents(price, typedIn), format)
}
