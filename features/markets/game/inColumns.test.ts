/*
 * Checks the order in which inColumns fills two columns.
 */
import { inColumns } from './inColumns'
import type { MarketEntry } from './visibleSections'

function list(marketId: string, rows: number): MarketEntry {
  return { marketId, label: '', kind: 'outright', cells: Array(2 * rows) }
}

test('a short list leaves no gap below it: the next ones follow', () => {
  // With 2 for each heading, "long" is 8 high and "short" 4. "next" goes below "short", making 8
  // too, and the tie sends "last" to the first column.
  const lists = [list('long', 6), list('short', 2), list('next', 2), list('last', 2)]
  const placed = inColumns(lists, 2).map(column => column.map(({ marketId }) => marketId))
  expect(placed).toEqual([
    ['long', 'last'],
    ['short', 'next'],
  ])
})
