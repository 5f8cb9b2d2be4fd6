import type { PortfolioEntry, PositionFill, RestingOrder } from '@quorvex/api'

/** What is left below this is a trace of rounding. */
export const LEAST_POSITION = 0.0001

/** A part of a position: the dollars that it cost, and its contracts. */
export type PositionPart = { stake: number; contracts: number }

type Parts = {
  /** Held against one player each, until the game settles. A challenge that waits for its answer holds nothing. */
  headToHead: PositionPart
  /** All the rest, on sale already or not. */
  onBook: PositionPart
  /** What of that is not on sale yet. */
  free: PositionPart
}

/** Whatever asks what of a position can be sold, or what it is worth, asks here. */
export function partsOf({
  invested = 0,
  contracts = 0,
  positions = [],
}: Pick<PortfolioEntry, 'invested' | 'contracts' | 'positions'>): Parts {
  const headToHead = sumOf(positions.filter(({ challenger }) => challenger))
  return {
    headToHead,
    onBook: {
      stake: invested - headToHead.stake,
      contracts: contracts - headToHead.contracts,
    },
    free: sumOf(positions.filter(({ challenger }) => !challenger)),
  }
}

function sumOf(fills: PositionFill[]): PositionPart {
  const sum = { stake: 0, contracts: 0 }
  for (const { position, price } of fills) {
    if (!(position > 0) || !(price > 0)) continue
    sum.stake += Number(position)
    sum.contracts += position / price
  }
  return sum
}

/** A challenge waits for one player, not on the book. */
export function isOnBook({ order_type, h2h, h2h_id }: RestingOrder): boolean {
  return order_type !== 'h2h' && !h2h && !h2h_id
}
