import type { BoardCell } from '@quorvex/exchange/games'

/** Returns the line of a market: "44.5", or "±3.5" for a point spread, whose sides have opposite lines. */
export function formatMarketLine(outcomes: BoardCell[]): string | undefined {
  const lines = linesOf(outcomes)
  const [line] = lines
  const isShared = new Set(lines.map(Math.abs)).size === 1
  if (line === undefined || !isShared || lines.length < outcomes.length) return undefined
  return hasDifferentLines(outcomes) ? `±${Math.abs(line)}` : String(line)
}

/** Whether the outcomes have different lines. */
export function hasDifferentLines(outcomes: BoardCell[]): boolean {
  return new Set(linesOf(outcomes)).size > 1
}

/** Returns an outcome's title without its line, for places that show the line separately. */
export function titleWithoutLine({ title, line = 0, requiresLine }: BoardCell): string {
  const number = String(Math.abs(line))
  if (!requiresLine || !title.endsWith(number)) return title
  return title.slice(0, -number.length).replace(/\s*[+-]?$/, '') || title
}

function linesOf(outcomes: BoardCell[]): number[] {
  return outcomes.flatMap(({ requiresLine, line }) =>
    requiresLine && line !== undefined ? line : [],
  )
}
