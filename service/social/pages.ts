const PAGE = 20

/**
 * Returns one page of rows, newest first. `cursor` is the position of the last row on the previous page.
 * With an offset instead, rows would be repeated or skipped when others are added or deleted.
 */
export function pageOf<Row>(rows: Row[], positionOf: (row: Row) => number, cursor?: number) {
  const rest = rows
    .filter(row => cursor === undefined || positionOf(row) < cursor)
    .sort((one, other) => positionOf(other) - positionOf(one))
  const items = rest.slice(0, PAGE)
  const last = items.at(-1)
  return { items, next_cursor: last && rest.length > PAGE ? String(positionOf(last)) : null }
}
