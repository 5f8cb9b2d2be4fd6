/** Leaves out filters that are 0, false or "". For endpoints on which an empty filter means "any". */
export function omitEmpty(filters: Record<string, unknown>): Record<string, unknown> {
  return Object.fromEntries(Object.entries(filters).filter(([, value]) => value))
}
