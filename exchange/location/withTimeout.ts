/** Rejects with `message` if the step takes longer than `timeoutMs`. A later result is ignored. */
export function withTimeout<Result>(
  step: Promise<Result>,
  timeoutMs: number,
  message: string,
): Promise<Result> {
  let timer: ReturnType<typeof setTimeout>
  const timeout = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(message)), timeoutMs)
  })
  return Promise.race([step, timeout]).finally(() => clearTimeout(timer))
}
