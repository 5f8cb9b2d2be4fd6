import type { World } from '@quorvex/service/world'
import { hasLines } from '../core/markets/definitions'
import { fromHundredths } from '../core/money'
import type { Outcome, Pair, Trade } from '../state'

const HOUR = 3_600_000

/** The time spans that a price history can cover. */
const INTERVALS: Record<string, number> = { '1h': HOUR, '1d': 24 * HOUR, '1w': 7 * 24 * HOUR }

type HistoryOptions = { interval?: string; limit: number }

/** Returns an outcome's trades, oldest first. */
export function tradeHistory(
  world: World,
  outcome: Outcome | undefined,
  { interval = '', limit }: HistoryOptions,
) {
  const since = world.clock.now() - (INTERVALS[interval] ?? Number.POSITIVE_INFINITY)
  const trades = outcome?.pair.trades.filter(({ at }) => at >= since).slice(-limit) ?? []
  const points = outcome ? trades.map(trade => pointOf(world, trade, outcome)) : []
  const [first, last] = [points[0], points.at(-1)]
  return {
    summary: {
      trades: points.length,
      volume: fromHundredths(Math.round(points.reduce((sum, { amt }) => sum + amt * 100, 0))),
      change: first && last ? (last.price * 100 - first.price * 100) / 100 : 0,
      last: last?.price,
    },
    points,
  }
}

function pointOf(world: World, { at, price, paid }: Trade, { index }: Outcome) {
  return { at: world.clock.iso(at), price: priceOn(index, price), amt: fromHundredths(paid[index]) }
}

function priceOn(index: number, firstPrice: number): number {
  return fromHundredths(index === 0 ? firstPrice : 100 - firstPrice)
}

/** Returns the last price before the contest started, or undefined if the outcome hadn't traded by then. */
export function closingLine(outcome: Outcome | undefined) {
  const price = outcome?.pair.closingPrice
  if (!outcome || price === undefined) return undefined
  return { price: priceOn(outcome.index, price), var_1: outcome.line }
}

/** Returns the lines at which a contest's markets have traded. Lines and prices are those of the first side. */
export function tradedLines(world: World, pairs: Pair[]) {
  return pairs.flatMap(({ definition, outcomes: [first], trades, volume }) => {
    const last = trades.at(-1)
    if (!last || !hasLines(definition)) return []
    return [
      {
        market_id: definition.market_id,
        side_id: first.side_id,
        variable: first.line,
        volume: fromHundredths(volume),
        last_at: world.clock.iso(last.at),
        last_price: fromHundredths(last.price),
      },
    ]
  })
}

/** Returns every trade of the given pairs, latest first. Prices are those of the first side. */
export function tradesOf(world: World, pairs: Pair[]) {
  return pairs
    .flatMap(({ definition, outcomes: [first], trades }) =>
      trades.map(trade => ({
        market_id: definition.market_id,
        order_context_hash: first.key,
        title: first.title,
        ...pointOf(world, trade, first),
      })),
    )
    .sort((a, b) => b.at.localeCompare(a.at))
}
