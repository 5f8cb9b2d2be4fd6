const PAGE = 20

/**
 * Returns one page of rows, newest first. The cursor is the position of the last row on the page before,
 * not an offset, so no row is repeated or skipped when others are added or deleted.
 */
export function pageOf<Row>(rows: Row[], placeOf: (row: Row) => number, cursor?: number) {
  const rest = rows
    .filter(row => cursor === undefined || placeOf(row) < cursor)
    .sort((one, other) => placeOf(other) - placeOf(one))
  const items = rest.slice(0, PAGE)
  const last = items.at(-1)
  return { items, next_cursor: last && rest.length > PAGE ? String(placeOf(last)) : null }
}
