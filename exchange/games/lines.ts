import type { BoardMarket, BoardSide, PriceLevel } from '@quorvex/api'

/** Returns a market's two opposing sides: away or over first, home or under second. */
export function orderedSides({ sides = [] }: BoardMarket): (BoardSide | undefined)[] {
  const first = sides.find(({ side }) => side === 'away' || side === 'over')
  const second = sides.find(({ side }) => side === 'home' || side === 'under')
  return first || second ? [first, second] : sides.slice(0, 2)
}

/**
 * Returns the line at which to show one side, or two opposing sides. It is the line whose prices are
 * nearest to even money, because that is where players trade. `negate` means that the two sides have
 * opposite lines, such as −3.5 and +3.5. The result is then the first side's line.
 */
export function pairedLine(
  first: BoardSide | undefined,
  second?: BoardSide,
  negate = false,
): number | undefined {
  // A line without a price has an infinite `distanceFromEven`. For two such lines, the difference is NaN,
  // so the one with more money on offer comes first.
  const [best] = quotedLines(first, second, negate).sort(
    (one, other) =>
      one.distanceFromEven - other.distanceFromEven ||
      other.available - one.available ||
      one.line - other.line,
  )
  return best?.line
}

type QuotedLine = { line: number; distanceFromEven: number; available: number }

/**
 * Returns the lines at which both sides have offers. If there are none, returns those at which either side
 * has offers. Each line comes with the values by which `pairedLine` sorts them.
 */
export function quotedLines(
  first: BoardSide | undefined,
  second: BoardSide | undefined,
  negate: boolean,
): QuotedLine[] {
  const firstLevels = levelsByLine(first, false)
  const secondLevels = levelsByLine(second, negate)
  const shared = [...firstLevels.keys()].filter(line => secondLevels.has(line))
  const lines = shared.length > 0 ? shared : [...firstLevels.keys(), ...secondLevels.keys()]

  return lines.map(line => {
    const quotes = [firstLevels.get(line) ?? [], secondLevels.get(line) ?? []]
    return { line, distanceFromEven: distanceFromEven(quotes), available: depthOf(quotes.flat()) }
  })
}

/** Converts the line of one side to that of the opposing side. */
export function opposingLine(line: number, negate: boolean): number {
  // `-line` would turn 0 into −0.
  return negate ? 0 - line : line
}

function levelsByLine(side: BoardSide | undefined, negate: boolean): Map<number, PriceLevel[]> {
  const levels = new Map<number, PriceLevel[]>()
  for (const level of side?.liquidities ?? []) {
    if (level.variable === undefined) continue
    const line = opposingLine(level.variable, negate)
    levels.set(line, [...(levels.get(line) ?? []), level])
  }
  return levels
}

/** Returns how far the best prices are from even money (50¢) on average. Sides without a price don't count. */
function distanceFromEven(quotes: PriceLevel[][]): number {
  const distances = quotes.flatMap(([best]) =>
    best && best.price > 0 ? [Math.abs(best.price - 0.5)] : [],
  )
  if (distances.length === 0) return Number.POSITIVE_INFINITY
  return distances.reduce((sum, distance) => sum + distance, 0) / distances.length
}

function depthOf(levels: PriceLevel[]): number {
  return levels.reduce((sum, { available }) => sum + (available ?? 0), 0)
}
