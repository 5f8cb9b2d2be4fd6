/** Soon, but today: just before midnight it has begun already. */
export function minutesToStart(): number {
  const soon = new Date(Date.now() + 5 * 60_000)
  return soon.getDate() === new Date().getDate() ? 5 : -5
}
