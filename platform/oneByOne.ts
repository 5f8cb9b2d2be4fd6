/** The end of the latest work of each name. */
const latest = new Map<string, Promise<void>>()

/** Runs the works of a name one after the other, however they end. */
export function oneByOne<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  const result = (latest.get(name) ?? Promise.resolve()).then(work)
  const forget = () => {
    if (latest.get(name) === end) latest.delete(name)
  }
  const end = result.then(forget, forget)
  latest.set(name, end)
  return result
}
