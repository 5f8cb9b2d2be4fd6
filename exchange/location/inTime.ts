/** Rejects with `message` if the step takes longer than `longestMs`. A later result is ignored. */
export function inTime<Result>(
  step: Promise<Result>,
  longestMs: number,
  message: string,
): Promise<Result> {
  let timer: ReturnType<typeof setTimeout>
  const timeout = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(message)), longestMs)
  })
  return Promise.race([step, timeout]).finally(() => clearTimeout(timer))
}
