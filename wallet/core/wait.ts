/**
 * Resolves after about `ms` milliseconds; callers can't cancel it.
 */
export function wait(ms: number): Promise<void> {
  return new Promise(resolve => setTimeout(resolve, ms))
}
