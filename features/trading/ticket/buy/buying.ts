import type { OrderContextHash } from '@quorvex/api'
import type { BookLevel } from '@quorvex/exchange/board'
import {
  boundPrice,
  buyPrice,
  centsOf,
  FLOAT_SLACK,
  isOrderPrice,
  toCents,
} from '@quorvex/exchange/money'
import { formatLine, hashWithLine } from '@quorvex/exchange/outcomes'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { isTotal } from '../fields/entries'

/** Half a cent: less than this rests only by rounding. */
const LEAST_REST = 0.005

/** What a buy pays for a contract. */
export type BuyTerms = {
  cents: number
  /** A fraction of a dollar; 0 while the price is no valid one. */
  price: number
  /** The most it may pay. */
  ceiling: number
  /** It may pay more than its price. */
  hasCollar: boolean
}

/** A market order takes the price that was tapped, and a little more should it have moved. */
export function marketTerms(offered: number, collar: number): BuyTerms {
  const terms = limitTerms(centsOf(buyPrice(offered)))
  const ceiling = boundPrice(terms.price + collar)
  const hasCollar = terms.price > 0 && centsOf(ceiling) > terms.cents
  return hasCollar ? { ...terms, ceiling, hasCollar } : terms
}

/** A limit order, like a challenge, pays the price that the player names and no more. */
export function limitTerms(cents: number): BuyTerms {
  const price = isOrderPrice(cents) ? cents / 100 : 0
  return { cents, price, ceiling: price, hasCollar: false }
}

/** What a buy comes to once its rest has filled, too. */
export type BuyReturn = {
  shares: number
  /** What they win beyond their cost. */
  profit: number
  /** What a share costs on average, to a whole cent. */
  averagePrice: number
}

export function returnOf(amount: number, terms: BuyTerms, levels: BookLevel[] = []): BuyReturn {
  if (terms.price <= 0 || amount <= 0) return { shares: 0, profit: 0, averagePrice: terms.price }
  let rests = amount
  let shares = 0
  for (const { price, size } of withinReach(levels, terms.ceiling)) {
    const cost = Math.min(rests, size)
    shares += cost / price
    rests -= cost
  }
  shares += rests / terms.price
  return { shares, profit: shares - amount, averagePrice: toCents(amount / shares) }
}

/** How much of a buy fills at once, and how much waits on the book. */
export type BuySplit = { offered: number; fills: number; rests: number }

export function splitBuy(levels: BookLevel[], ceiling: number, amount: number): BuySplit {
  const offered = withinReach(levels, ceiling).reduce((total, { size }) => total + size, 0)
  const rests = amount - offered
  return rests > LEAST_REST
    ? { offered, fills: offered, rests }
    : { offered, fills: amount, rests: 0 }
}

function withinReach(levels: BookLevel[], ceiling: number): BookLevel[] {
  // 0.57 + 0.01 is 0.5799999999999999, and yet it takes the offers at 58¢.
  return levels.filter(({ price }) => price <= ceiling + FLOAT_SLACK)
}

/** The outcome at the line that the player named. */
export function orderedHash(selection: SlipSelection, line: number | undefined): OrderContextHash {
  const { order_context_hash } = selection
  return line === undefined ? order_context_hash : hashWithLine(order_context_hash, line)
}

/** The selection's title with the line that the player named, when it is another. */
export function titleAtLine(
  { title, side, line }: SlipSelection,
  named: number | undefined,
): string | undefined {
  if (named === undefined || line === undefined || named === line) return undefined
  const shown = formatLine(line, !isTotal(side))
  return title.includes(shown) ? title.replace(shown, formatLine(named, !isTotal(side))) : undefined
}
