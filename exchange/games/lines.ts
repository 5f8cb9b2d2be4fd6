import type { BoardMarket, BoardSide, PriceLevel } from '@quorvex/api'

/** The two sides that face each other: away or over first, home or under second. */
export function orderedSides({ sides = [] }: BoardMarket): (BoardSide | undefined)[] {
  const first = sides.find(({ side }) => side === 'away' || side === 'over')
  const second = sides.find(({ side }) => side === 'home' || side === 'under')
  return first || second ? [first, second] : sides.slice(0, 2)
}

/**
 * The line to show a side at, or two that face each other: where the prices are nearest to even
 * money, which is where players trade. With `negate` the two quote lines of opposite sign, and the
 * answer is the first side's.
 */
export function pairedLine(
  first: BoardSide | undefined,
  second?: BoardSide,
  negate = false,
): number | undefined {
  // Lines that nobody priced are infinitely far off. Their difference is no number, which leaves
  // the choice to the depth.
  const [best] = quotedLines(first, second, negate).sort(
    (one, other) =>
      one.offEven - other.offEven || other.available - one.available || one.line - other.line,
  )
  return best?.line
}

type QuotedLine = { line: number; offEven: number; available: number }

/** The lines that both sides quote, or else those of either, each with what speaks for it. */
export function quotedLines(
  first: BoardSide | undefined,
  second: BoardSide | undefined,
  negate: boolean,
): QuotedLine[] {
  const offered = levelsByLine(first, false)
  const answered = levelsByLine(second, negate)
  const shared = [...offered.keys()].filter(line => answered.has(line))
  const lines = shared.length > 0 ? shared : [...offered.keys(), ...answered.keys()]

  return lines.map(line => {
    const quotes = [offered.get(line) ?? [], answered.get(line) ?? []]
    return { line, offEven: offEven(quotes), available: depthOf(quotes.flat()) }
  })
}

/** The second side's line when the first stands at `line`, and the other way round. */
export function opposite(line: number, negate: boolean): number {
  // Not `-line`, which would make a −0 of 0.
  return negate ? 0 - line : line
}

function levelsByLine(side: BoardSide | undefined, negate: boolean): Map<number, PriceLevel[]> {
  const levels = new Map<number, PriceLevel[]>()
  for (const level of side?.liquidities ?? []) {
    if (level.variable === undefined) continue
    const line = opposite(level.variable, negate)
    levels.set(line, [...(levels.get(line) ?? []), level])
  }
  return levels
}

/** How far the best prices are from even money, on average. A side without a price has no say. */
function offEven(quotes: PriceLevel[][]): number {
  const distances = quotes.flatMap(([best]) =>
    best && best.price > 0 ? [Math.abs(best.price - 0.5)] : [],
  )
  if (distances.length === 0) return Number.POSITIVE_INFINITY
  return distances.reduce((sum, distance) => sum + distance, 0) / distances.length
}

function depthOf(levels: PriceLevel[]): number {
  return levels.reduce((sum, { available }) => sum + (available ?? 0), 0)
}
