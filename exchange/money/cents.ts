/** 0.1 + 0.2 − 0.3 is not quite 0, and would show as a gain of $0.00. */
export function toCents(dollars: number): number {
  return Math.round(dollars * 100) / 100
}
