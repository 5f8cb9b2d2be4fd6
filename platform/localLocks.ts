/** Locks among the parts of one running program. */
export const localLocks = {
  async inTurn<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
    const before = held.get(name)
    // Without an earlier turn, work still starts only after the current code has run, not inside
    // this call.
    const turn = (before ?? Promise.resolve()).then(work, work)
    // Never rejects, so a failure reaches only the caller, through `turn`.
    const end = turn.then(
      () => undefined,
      () => undefined,
    )
    held.set(name, end)
    void end.then(() => {
      // A later call may have taken the entry.
      if (held.get(name) === end) held.delete(name)
    })
    return turn
  },
  async ifFree(name: string, work: () => Promise<void>): Promise<void> {
    if (!held.has(name)) await localLocks.inTurn(name, work)
  },
}

const held = new Map<string, Promise<void>>()
