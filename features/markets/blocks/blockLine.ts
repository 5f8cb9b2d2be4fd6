import type { BoardCell } from '@quorvex/exchange/games'

/** The line that a market stands at: "44.5", or "±3.5" when one side gives what the other gets. */
export function lineText(outcomes: BoardCell[]): string | undefined {
  const lines = linesOf(outcomes)
  const [line] = lines
  const isShared = new Set(lines.map(Math.abs)).size === 1
  if (line === undefined || !isShared || lines.length < outcomes.length) return undefined
  return hasOwnLines(outcomes) ? `±${Math.abs(line)}` : String(line)
}

/** Each outcome has a line of its own to tell. */
export function hasOwnLines(outcomes: BoardCell[]): boolean {
  return new Set(linesOf(outcomes)).size > 1
}

/** What an outcome is called where its line stands elsewhere. */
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
