export function pause(ms: number): Promise<void> {
  return new Promise(resolve => setTimeout(resolve, ms))
}

/** Returns the promise's result, or undefined if it takes longer than `ms`. Doesn't cancel the work. */
export function waitUpTo<Result>(
  ms: number,
  promise: Promise<Result>,
): Promise<Result | undefined> {
  return Promise.race([promise, pause(ms).then(() => undefined)])
}
