/** For each lock, the promise of the last task in its queue. */
const lastTasks = new Map<string, Promise<void>>()

/** Runs the tasks of a lock one after the other, even if one of them fails. */
export function withLock<Result>(name: string, task: () => Promise<Result>): Promise<Result> {
  const result = (lastTasks.get(name) ?? Promise.resolve()).then(task)
  const removeIfLast = () => {
    if (lastTasks.get(name) === end) lastTasks.delete(name)
  }
  const end = result.then(removeIfLast, removeIfLast)
  lastTasks.set(name, end)
  return result
}
