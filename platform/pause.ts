export function pause(ms: number): Promise<void> {
  return new Promise(resolve => setTimeout(resolve, ms))
}

/** What the work brings, or nothing once it has taken that long. It goes on all the same. */
export function within<Result>(ms: number, work: Promise<Result>): Promise<Result | undefined> {
  return Promise.race([work, pause(ms).then(() => undefined)])
}
