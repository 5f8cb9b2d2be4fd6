import { centsToOddsInput, parseOddsToCents, useOddsFormat } from '@quorvex/exchange/odds'
import { defaultExpiryFor } from '@quorvex/exchange/orders'
import type { ExpiryConfig, SlipSelection } from '@quorvex/exchange/slip'
import type { OddsFormat } from '@quorvex/frame/player'
import { useState } from 'react'
import { startingPrice } from './fields/entries'

/** What the player sets up in a ticket. Numbers are text, as they are typed. */
type Terms = {
  type: 'market' | 'limit'
  price: string
  line: string
  amount: string
  /** What "Max" entered: while that stands, all is sold. */
  maxText: string
  expiry: ExpiryConfig
}

/** What a ticket says of itself, until the player changes it. */
type First = Pick<Terms, 'type'> & Partial<Pick<Terms, 'line' | 'amount'>> & { cents: number }

/** What the player has changed, and how prices were written then. */
type Changes = Partial<Terms> & { format?: OddsFormat }

export function useTerms(selection: SlipSelection, { cents, ...first }: First) {
  const format = useOddsFormat()
  const [changes, setChanges] = useState<Changes>({})
  const { order_context_hash: hash, scheduledAt } = selection
  const begin = () => ({ hash, expiry: defaultExpiryFor(scheduledAt) })
  const [begun, setBegun] = useState(begin)
  if (begun.hash !== hash) setBegun(begin)

  const entries: Terms = {
    line: '',
    amount: '',
    maxText: '',
    expiry: begun.expiry,
    ...first,
    ...changes,
    price: priceIn(format, changes) ?? startingPrice(cents, format),
  }
  const edit = (change: Partial<Terms>) =>
    setChanges(before => ({
      ...before,
      ...change,
      format: change.price === undefined ? before.format : format,
    }))
  return { format, entries, edit }
}

/** A price typed in one format means another in the next. */
function priceIn(format: OddsFormat, { price, format: typedIn = format }: Changes) {
  if (price === undefined || typedIn === format) return price
  return centsToOddsInput(parseOddsToCents(price, typedIn), format)
}
