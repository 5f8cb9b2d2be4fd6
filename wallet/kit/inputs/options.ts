export type DropdownOption<Value> = { value: Value; label: string }

type Search = { query: string; page: number; itemsPerPage?: number }

/** Returns the matching options on one page of the list. Without `itemsPerPage`, there is only one page. */
export function getPageOptions<Value>(
  options: DropdownOption<Value>[],
  { query, page, itemsPerPage }: Search,
) {
  const lowerCaseQuery = query.toLowerCase()
  const found =
    query.trim() === ''
      ? options
      : options.filter(({ label }) => label.toLowerCase().includes(lowerCaseQuery))
  if (!itemsPerPage) return { rows: found, pages: 1 }
  const start = (page - 1) * itemsPerPage
  return {
    rows: found.slice(start, start + itemsPerPage),
    pages: Math.ceil(found.length / itemsPerPage),
  }
}
