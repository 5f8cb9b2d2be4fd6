import type { OrderContextHash } from '@quorvex/api'
import type { BookLevel } from '@quorvex/exchange/board'
import {
  buyPrice,
  clampPrice,
  FLOAT_SLACK,
  isOrderPrice,
  priceInCents,
  roundToCents,
} from '@quorvex/exchange/money'
import { formatLine, hashWithLine } from '@quorvex/exchange/outcomes'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { isTotalSide } from '../fields/entries'

/** Smaller remainders are rounding errors. */
const MIN_REST = 0.005

/** The price of a buy, per contract. */
export type BuyTerms = {
  cents: number
  /** A fraction of a dollar, or 0 if the player's price isn't valid. */
  price: number
  /** The maximum that the order may pay. */
  ceiling: number
  /** Whether the order may pay more than `price`. */
  hasCollar: boolean
}

/** A market order pays the price that the player tapped, or up to `collar` more if the market has moved. */
export function marketTerms(offered: number, collar: number): BuyTerms {
  const terms = limitTerms(priceInCents(buyPrice(offered)))
  const ceiling = clampPrice(terms.price + collar)
  const hasCollar = terms.price > 0 && priceInCents(ceiling) > terms.cents
  return hasCollar ? { ...terms, ceiling, hasCollar } : terms
}

/** A limit order or a challenge never pays more than the player's own price. */
export function limitTerms(cents: number): BuyTerms {
  const price = isOrderPrice(cents) ? cents / 100 : 0
  return { cents, price, ceiling: price, hasCollar: false }
}

/** What a buy wins if all of it fills, including the part that rests on the book. */
export type BuyReturn = {
  /** The number of contracts. Players see them as "shares" on this ticket. */
  shares: number
  /** What the contracts pay out beyond their cost. */
  profit: number
  /** The average price of a contract, rounded to a cent. */
  averagePrice: number
}

export function expectedReturn(
  amount: number,
  terms: BuyTerms,
  levels: BookLevel[] = [],
): BuyReturn {
  if (terms.price <= 0 || amount <= 0) return { shares: 0, profit: 0, averagePrice: terms.price }
  let rests = amount
  let shares = 0
  for (const { price, size } of matchingLevels(levels, terms.ceiling)) {
    const cost = Math.min(rests, size)
    shares += cost / price
    rests -= cost
  }
  shares += rests / terms.price
  return { shares, profit: shares - amount, averagePrice: roundToCents(amount / shares) }
}

/** How much of a buy fills immediately, and how much rests on the book. */
export type BuySplit = { offered: number; fills: number; rests: number }

export function splitBuy(levels: BookLevel[], ceiling: number, amount: number): BuySplit {
  const offered = matchingLevels(levels, ceiling).reduce((total, { size }) => total + size, 0)
  const rests = amount - offered
  return rests > MIN_REST
    ? { offered, fills: offered, rests }
    : { offered, fills: amount, rests: 0 }
}

function matchingLevels(levels: BookLevel[], ceiling: number): BookLevel[] {
  // 0.57 + 0.01 is 0.5799999999999999, but must still match the offers at 58¢.
  return levels.filter(({ price }) => price <= ceiling + FLOAT_SLACK)
}

/**
 * Returns the outcome to order. If the player has entered a line of their own, such as −5.5, it is the
 * outcome at that line.
 */
export function hashAtLine(selection: SlipSelection, line: number | undefined): OrderContextHash {
  const { order_context_hash } = selection
  return line === undefined ? order_context_hash : hashWithLine(order_context_hash, line)
}

/** Returns the selection's title with the player's own line, or undefined if they haven't changed the line. */
export function titleAtLine(
  { title, side, line }: SlipSelection,
  ownLine: number | undefined,
): string | undefined {
  if (ownLine === undefined || line === undefined || ownLine === line) return undefined
  const shown = formatLine(line, !isTotalSide(side))
  return title.includes(shown)
    ? title.replace(shown, formatLine(ownLine, !isTotalSide(side)))
    : undefined
}
