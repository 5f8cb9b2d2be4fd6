/** For each lock, the promise of the last task in its queue. */
const latest = new Map<string, Promise<void>>()

/** Runs the tasks of a lock one after the other, even if one of them fails. */
export function oneByOne<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  const result = (latest.get(name) ?? Promise.resolve()).then(work)
  const forget = () => {
    if (latest.get(name) === end) latest.delete(name)
  }
  const end = result.then(forget, forget)
  latest.set(name, end)
  return result
}
