/** "12 Elm Street, Denver, CO, 80014", without what is missing. */
export function addressLine(...parts: (string | undefined)[]): string {
  return parts.filter(Boolean).join(', ')
}
