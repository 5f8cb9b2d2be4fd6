import type { ContestType } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'

/** What the market page opens on: one competitor, one line. */
type MarketFocus = { athlete_id?: string; side_id?: string; line?: string; line_side?: string }

export type MarketPath = { market_id: string; contest_id: string; contest_type: ContestType }

/** The page of one market, with its order book. */
export function marketHref(path: MarketPath, focus: MarketFocus = {}) {
  return { pathname: '/markets/market/[market_id]', params: { ...path, ...focus } } as const
}

/** For the market page to open at the line that the game page shows. */
export function lineParams(cells: BoardCell[]): MarketFocus {
  const cell = cells.find(({ requiresLine, line }) => requiresLine && line !== undefined)
  return cell ? { line: String(cell.line), line_side: cell.side } : {}
}
