import type { BoardContest, BoardSide, OrderContextHash, PriceLevel } from '@quorvex/api'
import { type OwnInContest, type OwnOrders, ownOrdersOn, withoutOwn } from '@quorvex/exchange/books'
import { toCents } from '@quorvex/exchange/money'
import { offerKey } from '@quorvex/exchange/outcomes'

/** Returns the contests without the player's own offers, because players can't trade with themselves. */
export const othersOffers = rememberLast(
  (contests: BoardContest[], own: Record<string, OwnInContest>) =>
    contests.some(({ contest_id }) => own[contest_id])
      ? contests.map(contest => othersOffersIn(contest, own[contest.contest_id]))
      : contests,
)

export const othersOffersIn = rememberLast((contest: BoardContest, own?: OwnInContest) => {
  if (!own || Object.keys(own).length === 0) return contest
  const markets = contest.markets?.map(market => {
    const sides = market.sides?.map(side =>
      othersSide(side, own, level => offerKey(contest, market, side, level)),
    )
    return { ...market, sides, liquidity: lessTaken(market.liquidity, market.sides, sides) }
  })
  return { ...contest, markets, liquidity: lessTaken(contest.liquidity, contest.markets, markets) }
})

function othersSide(
  side: BoardSide,
  own: OwnInContest,
  keyOf: (level: PriceLevel) => OrderContextHash,
): BoardSide {
  const { liquidities = [] } = side
  const levels = liquidities.map(level => othersLevel(level, ownOrdersOn(keyOf(level), own)))
  if (levels.every((level, place) => level === liquidities[place])) return side
  const offered = levels.filter(({ price }) => price > 0)
  // If nobody else offers at a line, keep the line without a price, so that it still shows.
  const bare = levels.filter(
    ({ price, variable }, place) =>
      price === 0 &&
      !offered.some(each => each.variable === variable) &&
      levels.findIndex(each => each.variable === variable) === place,
  )
  return {
    ...side,
    liquidities: [...offered, ...bare],
    best_price: offered.length > 0 ? Math.min(...offered.map(({ price }) => price)) : undefined,
    liquidity: toCents(offered.reduce((sum, { available = 0 }) => sum + available, 0)),
  }
}

function othersLevel(level: PriceLevel, { offers }: OwnOrders): PriceLevel {
  const { price, available = 0 } = level
  if (offers.length === 0) return level
  const [left] = withoutOwn([{ price, size: available }], offers)
  if (left?.size === available) return level
  return left ? { ...level, available: left.size } : { ...level, price: 0, available: 0 }
}

type WithLiquidity = { liquidity?: number }

/** Subtracts from a total what its parts have lost. */
function lessTaken(sum = 0, before: WithLiquidity[] = [], after: WithLiquidity[] = []): number {
  const of = (parts: WithLiquidity[]) =>
    parts.reduce((dollars, { liquidity = 0 }) => dollars + liquidity, 0)
  return toCents(sum - of(before) + of(after))
}

/**
 * Remembers the last result for each object. Hooks call this on every render, and getting the same object as
 * before keeps their components from re-rendering.
 */
function rememberLast<Subject extends object, Other>(
  work: (subject: Subject, other: Other) => Subject,
): (subject: Subject, other: Other) => Subject {
  const last = new WeakMap<Subject, { other: Other; answer: Subject }>()
  return (subject, other) => {
    const known = last.get(subject)
    if (known && known.other === other) return known.answer
    const answer = work(subject, other)
    last.set(subject, { other, answer })
    return answer
  }
}
