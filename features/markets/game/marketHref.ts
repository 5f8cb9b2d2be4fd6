import type { ContestType } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'

/** What the market page selects at first: an athlete or participant, and a line. */
type MarketFocus = { athlete_id?: string; side_id?: string; line?: string; line_side?: string }

export type MarketPath = { market_id: string; contest_id: string; contest_type: ContestType }

/** Returns the link to a market's page. */
export function marketHref(path: MarketPath, focus: MarketFocus = {}) {
  return { pathname: '/markets/market/[market_id]', params: { ...path, ...focus } } as const
}

/** Makes the market page open at the line that the game page shows. */
export function lineParams(cells: BoardCell[]): MarketFocus {
  const cell = cells.find(({ requiresLine, line }) => requiresLine && line !== undefined)
  return cell ? { line: String(cell.line), line_side: cell.side } : {}
}
