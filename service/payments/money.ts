/** "$12.50", from cents. */
export function dollars(cents: number): string {
  return `$${(cents / 100).toFixed(2)}`
}
