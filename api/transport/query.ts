/** For filters whose empty value means "any": 0, false and "" stay out of the query. */
export function whenSet(filters: Record<string, unknown>): Record<string, unknown> {
  return Object.fromEntries(Object.entries(filters).filter(([, value]) => value))
}
