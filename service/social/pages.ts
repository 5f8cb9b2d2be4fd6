const PAGE = 20

/**
 * One page, the newest first. The cursor is the place of the last row before it, so rows that are
 * added or go meanwhile neither repeat nor skip any.
 */
export function pageOf<Row>(rows: Row[], placeOf: (row: Row) => number, cursor?: number) {
  const rest = rows
    .filter(row => cursor === undefined || placeOf(row) < cursor)
    .sort((one, other) => placeOf(other) - placeOf(one))
  const items = rest.slice(0, PAGE)
  const last = items.at(-1)
  return { items, next_cursor: last && rest.length > PAGE ? String(placeOf(last)) : null }
}
