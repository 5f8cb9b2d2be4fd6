import type { BookLevel } from '@quorvex/exchange/board'
import { oppositePrice } from '@quorvex/exchange/money'

/** One price of an order book. */
export type Rung = BookLevel & {
  /** Dollars offered up to this price. */
  cumulative: number
}

/** Deeper than this, nobody trades. */
const MOST_RUNGS = 60

export function rungsOf(levels: BookLevel[]): Rung[] {
  let cumulative = 0
  return levels.slice(0, MOST_RUNGS).map(level => {
    cumulative += level.size
    return { ...level, cumulative }
  })
}

/** Where the player's limit price shows in a column. */
export type Marker = {
  kind: 'reach' | 'rest'
  /** How many rungs stand above the line. */
  row: number
  price: number
}

type Drafts = {
  /** The limit price that the player is naming for the column's own outcome … */
  own: number | undefined
  /** … and for the outcome that faces it. */
  other: number | undefined
}

/**
 * A limit price reaches into the offers of its own outcome. One that reaches none rests: then it
 * stands as an offer among those of the outcome that faces it.
 */
export function markerOf(rungs: Rung[], facing: Rung[], drafts: Drafts): Marker | undefined {
  const { own, other } = drafts
  const [best] = rungs
  if (own && best && own >= best.price) {
    return { kind: 'reach', row: rungs.filter(({ price }) => price <= own).length, price: own }
  }
  const [bestFacing] = facing
  if (!other || (bestFacing && other >= bestFacing.price)) return undefined
  const price = oppositePrice(other)
  return { kind: 'rest', row: rungs.filter(rung => rung.price < price).length, price }
}

/** What both best offers cost together beyond the dollar that one of them pays, in percent. */
export function spreadOf([one]: Rung[], [other]: Rung[] = []): number | undefined {
  return one && other && Math.round((one.price + other.price - 1) * 100)
}
