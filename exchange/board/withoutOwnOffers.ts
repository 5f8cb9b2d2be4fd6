import type { BoardContest, BoardSide, OrderContextHash, PriceLevel } from '@quorvex/api'
import {
  type OwnOrders,
  type OwnOrdersByBook,
  ownOrdersOn,
  subtractOwnOrders,
} from '@quorvex/exchange/books'
import { roundToCents } from '@quorvex/exchange/money'
import { outcomeKeyOf } from '@quorvex/exchange/outcomes'

/** Returns the contests without the player's own offers, because players can't trade with themselves. */
export const withoutOwnOffers = memoiseLast(
  (contests: BoardContest[], ownOrders: Record<string, OwnOrdersByBook>) =>
    contests.some(({ contest_id }) => ownOrders[contest_id])
      ? contests.map(contest => contestWithoutOwnOffers(contest, ownOrders[contest.contest_id]))
      : contests,
)

export const contestWithoutOwnOffers = memoiseLast(
  (contest: BoardContest, ownOrders?: OwnOrdersByBook) => {
    if (!ownOrders || Object.keys(ownOrders).length === 0) return contest
    const markets = contest.markets?.map(market => {
      const sides = market.sides?.map(side =>
        sideWithoutOwnOffers(side, ownOrders, level => outcomeKeyOf(contest, market, side, level)),
      )
      return { ...market, sides, liquidity: subtractLosses(market.liquidity, market.sides, sides) }
    })
    return {
      ...contest,
      markets,
      liquidity: subtractLosses(contest.liquidity, contest.markets, markets),
    }
  },
)

function sideWithoutOwnOffers(
  side: BoardSide,
  ownOrders: OwnOrdersByBook,
  keyOf: (level: PriceLevel) => OrderContextHash,
): BoardSide {
  const { liquidities = [] } = side
  const levels = liquidities.map(level =>
    levelWithoutOwnOffers(level, ownOrdersOn(keyOf(level), ownOrders)),
  )
  if (levels.every((level, index) => level === liquidities[index])) return side
  const offered = levels.filter(({ price }) => price > 0)
  // If nobody else offers at a line, keep the line without a price, so that it still shows.
  const unpriced = levels.filter(
    ({ price, variable }, index) =>
      price === 0 &&
      !offered.some(each => each.variable === variable) &&
      levels.findIndex(each => each.variable === variable) === index,
  )
  return {
    ...side,
    liquidities: [...offered, ...unpriced],
    best_price: offered.length > 0 ? Math.min(...offered.map(({ price }) => price)) : undefined,
    liquidity: roundToCents(offered.reduce((sum, { available = 0 }) => sum + available, 0)),
  }
}

function levelWithoutOwnOffers(level: PriceLevel, { offers }: OwnOrders): PriceLevel {
  const { price, available = 0 } = level
  if (offers.length === 0) return level
  const [left] = subtractOwnOrders([{ price, size: available }], offers)
  if (left?.size === available) return level
  return left ? { ...level, available: left.size } : { ...level, price: 0, available: 0 }
}

type WithLiquidity = { liquidity?: number }

/**
 * Subtracts the player's own offers from `sum`, the money on offer in all parts together. `before` are the
 * parts with the player's offers, `after` the same parts without them.
 */
function subtractLosses(
  sum = 0,
  before: WithLiquidity[] = [],
  after: WithLiquidity[] = [],
): number {
  const of = (parts: WithLiquidity[]) =>
    parts.reduce((dollars, { liquidity = 0 }) => dollars + liquidity, 0)
  return roundToCents(sum - of(before) + of(after))
}

/**
 * Remembers the last result for each object. Hooks call this on every render, and getting the same object as
 * before keeps their components from re-rendering.
 */
function memoiseLast<Subject extends object, Other>(
  compute: (subject: Subject, other: Other) => Subject,
): (subject: Subject, other: Other) => Subject {
  const last = new WeakMap<Subject, { other: Other; result: Subject }>()
  return (subject, other) => {
    const cached = last.get(subject)
    if (cached && cached.other === other) return cached.result
    const result = compute(subject, other)
    last.set(subject, { other, result })
    return result
  }
}
