const held = new Map<string, Promise<void>>()

/** Runs the works of a name one after the other: on a phone only one app runs. */
export function inTurn<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  const turn = (held.get(name) ?? Promise.resolve()).then(work)
  const end = turn.then(
    () => undefined,
    () => undefined,
  )
  held.set(name, end)
  return turn
}
