export function pause(ms: number): Promise<void> {
  return new Promise(resolve => setTimeout(resolve, ms))
}

/** Returns the result of `work`, or undefined if it takes longer than `ms`. Doesn't cancel the work. */
export function within<Result>(ms: number, work: Promise<Result>): Promise<Result | undefined> {
  return Promise.race([work, pause(ms).then(() => undefined)])
}
