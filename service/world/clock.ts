type Task = { at: number; run: () => void }

/**
 * The service's own time. Everything that falls due is a task here, so a test that moves the clock
 * sees it all happen, in order.
 */
export class Clock {
  private ahead = 0
  /** In the order in which they fall due. */
  private tasks: Task[] = []
  private timer: NodeJS.Timeout | undefined

  /** What becomes of a task's failure. It never keeps the other tasks from running. */
  onFailure: (error: unknown) => void = error => {
    throw error
  }

  /** `afterTasks` runs whenever due tasks have run: what they caused goes out then. */
  constructor(private afterTasks: () => void = () => {}) {}

  now(): number {
    return Date.now() + this.ahead
  }

  iso(at = this.now()): string {
    return new Date(at).toISOString()
  }

  /** Runs once when the time has come. Returns the way to call it off. */
  at(time: number, run: () => void): () => void {
    const task = { at: time, run }
    const later = this.tasks.findLastIndex(other => other.at <= time) + 1
    this.tasks.splice(later, 0, task)
    if (later === 0) this.wake()
    return () => {
      const place = this.tasks.indexOf(task)
      if (place >= 0) this.tasks.splice(place, 1)
    }
  }

  advance(ms: number) {
    const until = this.now() + ms
    this.runDue(until, task => {
      // Each task sees the time it was set for, not the end of the jump.
      this.ahead += Math.max(0, task.at - this.now())
    })
    this.ahead += Math.max(0, until - this.now())
    this.afterTasks()
    this.wake()
  }

  /**
   * Begins earlier: seeds live through their own past before the service opens. Returns the way back
   * to the present.
   */
  rewind(ms: number): () => void {
    const usual = this.ahead
    this.ahead -= ms
    return () => this.advance(usual - this.ahead)
  }

  stop() {
    clearTimeout(this.timer)
    this.tasks = []
  }

  private runDue(until: number, before: (task: Task) => void = () => {}) {
    for (let task = this.tasks[0]; task && task.at <= until; task = this.tasks[0]) {
      this.tasks.shift()
      before(task)
      try {
        task.run()
      } catch (error) {
        this.onFailure(error)
      }
    }
  }

  private wake() {
    clearTimeout(this.timer)
    const next = this.tasks[0]
    if (!next) return
    // A longer wait than a timer can hold is taken in steps.
    const wait = Math.min(Math.max(0, next.at - this.now()), 2 ** 31 - 1)
    this.timer = setTimeout(() => {
      this.runDue(this.now())
      this.afterTasks()
      this.wake()
    }, wait)
    this.timer.unref()
  }
}
