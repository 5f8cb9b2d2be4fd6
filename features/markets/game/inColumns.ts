import type { MarketEntry } from './visibleSections'

/** How many rows the heading of a list is worth. */
const HEADING = 2

/** A longer list hides the rest of its rows at first. */
const MOST_ROWS = 10

/** Each list below the shortest column so far. Prices that come and go move none of them. */
export function inColumns(entries: MarketEntry[], count: number): MarketEntry[][] {
  const columns = Array.from({ length: count }, () => ({ height: 0, entries: [] as MarketEntry[] }))
  for (const entry of entries) {
    const shortest = columns.reduce((one, other) => (other.height < one.height ? other : one))
    shortest.entries.push(entry)
    shortest.height += HEADING + Math.min(MOST_ROWS, rowsOf(entry))
  }
  return columns.map(column => column.entries)
}

function rowsOf(entry: MarketEntry): number {
  // An outright asks yes or no of everybody.
  return entry.kind === 'players' ? entry.rows.length : entry.cells.length / 2
}
