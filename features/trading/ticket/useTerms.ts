import { centsToOddsInput, parseOddsToCents, useOddsFormat } from '@quorvex/exchange/odds'
import { defaultExpiryFor } from '@quorvex/exchange/orders'
import { type SlipSelection, type Terms, useSlip } from '@quorvex/exchange/slip'
import type { OddsFormat } from '@quorvex/frame/player'
import { useState } from 'react'
import { BLANK } from './blank'
import { startingPrice } from './fields/entries'

/** What a ticket says of itself, until the player changes it. */
type First = Pick<Terms, 'type'> & Partial<Pick<Terms, 'line' | 'amount'>> & { cents: number }

type Entries = Omit<Terms, 'format' | 'opponent'>

const NOTHING: Partial<Terms> = {}

/** What stands in the ticket. The slip keeps all that the player changes there: the ticket itself may go and return. */
export function useTerms(selection: SlipSelection, { cents, ...first }: First) {
  const format = useOddsFormat()
  const chosen = useSlip(slip => (selection === BLANK ? NOTHING : slip.chosen))
  const { order_context_hash: hash, scheduledAt } = selection
  const begin = () => ({ hash, expiry: defaultExpiryFor(scheduledAt) })
  const [begun, setBegun] = useState(begin)
  if (begun.hash !== hash) setBegun(begin)

  const entries: Entries = {
    line: '',
    amount: '',
    maxText: '',
    expiry: begun.expiry,
    ...first,
    ...chosen,
    price: priceIn(format, chosen) ?? startingPrice(cents, format),
  }
  const edit = (change: Partial<Entries>) =>
    useSlip.getState().choose(change.price === undefined ? change : { ...change, format })
  return { format, entries, edit }
}

/** A price typed in one format means another in the next. */
function priceIn(format: OddsFormat, { price, format: typedIn = format }: Partial<Terms>) {
  if (price === undefined || typedIn === format) return price
  return centsToOddsInput(parseOddsToCents(price, typedIn), format)
}
