/** The wallet's money text: no marks between thousands. */
export function formatCurrency(amount: number): string {
  return `$${amount.toFixed(2)}`
}
