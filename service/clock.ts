type Task = { at: number; run: () => void }

/**
 * The service's own time. Everything that falls due is a task here, so a test that moves the clock
 * sees it all happen, in order.
 */
export class Clock {
  private ahead = 0
  private tasks: Task[] = []
  private timer: NodeJS.Timeout | undefined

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
    this.tasks.push(task)
    this.wake()
    return () => {
      this.tasks = this.tasks.filter(other => other !== task)
    }
  }

  advance(ms: number) {
    const until = this.now() + ms
    for (let task = this.next(); task && task.at <= until; task = this.next()) {
      // Each task sees the time it was set for, not the end of the jump.
      this.ahead += Math.max(0, task.at - this.now())
      this.run(task)
    }
    this.ahead += Math.max(0, until - this.now())
    this.afterTasks()
    this.wake()
  }

  stop() {
    clearTimeout(this.timer)
    this.tasks = []
  }

  private next(): Task | undefined {
    return this.tasks.reduce<Task | undefined>(
      (first, task) => (first && first.at <= task.at ? first : task),
      undefined,
    )
  }

  private run(task: Task) {
    this.tasks = this.tasks.filter(other => other !== task)
    task.run()
  }

  private wake() {
    clearTimeout(this.timer)
    const next = this.next()
    if (!next) return
    // A longer wait than a timer can hold is taken in steps.
    const wait = Math.min(Math.max(0, next.at - this.now()), 2 ** 31 - 1)
    this.timer = setTimeout(() => {
      for (let task = this.next(); task && task.at <= this.now(); task = this.next()) this.run(task)
      this.afterTasks()
      this.wake()
    }, wait)
    this.timer.unref()
  }
}
