/** Joins the parts that aren't empty: "12 Elm Street, Denver, CO, 80014". */
export function formatAddress(...parts: (string | undefined)[]): string {
  return parts.filter(Boolean).join(', ')
}
