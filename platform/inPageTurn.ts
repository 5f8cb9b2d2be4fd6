const latest = new Map<string, Promise<void>>()

/** Runs the works of a name one after the other, however they end. */
export function inPageTurn<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  const turn = (latest.get(name) ?? Promise.resolve()).then(work)
  const end = () => {
    if (latest.get(name) === ended) latest.delete(name)
  }
  const ended = turn.then(end, end)
  latest.set(name, ended)
  return turn
}
