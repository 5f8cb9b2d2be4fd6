import type { BookLevel } from '@quorvex/exchange/board'
import { oppositePrice } from '@quorvex/exchange/money'

/** A price level of an order book. */
export type Rung = BookLevel & {
  /** Dollars offered at this price and all better ones. */
  cumulative: number
}

/** Deeper price levels aren't shown, because nobody trades there. */
const MAX_RUNGS = 60

export function rungsOf(levels: BookLevel[]): Rung[] {
  let cumulative = 0
  return levels.slice(0, MAX_RUNGS).map(level => {
    cumulative += level.size
    return { ...level, cumulative }
  })
}

/** Where a column marks the player's limit price. */
export type Marker = {
  /** "reach": the order would take the offers above the marker. "rest": it would become an offer here. */
  kind: 'reach' | 'rest'
  /** The number of price levels above the marker. */
  row: number
  price: number
}

type Drafts = {
  /** The limit price that the player is entering for the column's own outcome. */
  own: number | undefined
  /** The limit price that the player is entering for the opposite outcome. */
  other: number | undefined
}

/**
 * Returns where a column marks the player's limit price. If the price is for the column's own
 * outcome, the marker is below the last offer that the order would take. If it is for the opposite
 * outcome and takes no offer, the order would rest on the book. There it appears as an offer in this
 * column, and the marker shows its place.
 */
export function markerOf(rungs: Rung[], opposite: Rung[], drafts: Drafts): Marker | undefined {
  const { own, other } = drafts
  const [best] = rungs
  if (own && best && own >= best.price) {
    return { kind: 'reach', row: rungs.filter(({ price }) => price <= own).length, price: own }
  }
  const [bestOpposite] = opposite
  if (!other || (bestOpposite && other >= bestOpposite.price)) return undefined
  const price = oppositePrice(other)
  return { kind: 'rest', row: rungs.filter(rung => rung.price < price).length, price }
}

/**
 * Stacks the order books of two opposite outcomes so that their best offers meet: the upper book is reversed.
 * `limit` is the price that the player is entering for the lower one.
 */
export function stackBooks(upper: Rung[], lower: Rung[], limit: number) {
  const reach = markerOf(lower, upper, { own: limit, other: undefined })
  const rest = markerOf(upper, lower, { own: undefined, other: limit })
  const restRow = upper.filter(({ price }) => rest && price > rest.price).length
  return {
    upper: { rungs: [...upper].reverse(), marker: rest && { ...rest, row: restRow } },
    lower: { rungs: lower, marker: reach },
    /** The number of rows above the marker, or above the best offers. The lower book's title counts as one. */
    focusedRow: rest ? restRow : upper.length + 1 + (reach?.row ?? 0),
  }
}

/**
 * Returns the spread in percent: what the best offers of both outcomes cost together, minus the dollar that
 * one of the two outcomes pays out.
 */
export function spreadOf([one]: Rung[], [other]: Rung[] = []): number | undefined {
  return one && other && Math.round((one.price + other.price - 1) * 100)
}
