type Task = { at: number; run: () => void }

/**
 * The service's clock, which tests can move forward. Everything that happens at a certain time is scheduled
 * here, so moving the clock runs it all in order.
 */
export class Clock {
  private offsetMs = 0
  /** Sorted by time. */
  private tasks: Task[] = []
  private timer: NodeJS.Timeout | undefined

  /** Called when a task throws, so that the tasks after it can still run. */
  onFailure: (error: unknown) => void = error => {
    throw error
  }

  /** `afterTasks` runs whenever due tasks have run. It sends the pushes that they caused. */
  constructor(private afterTasks: () => void = () => {}) {}

  now(): number {
    return Date.now() + this.offsetMs
  }

  iso(at = this.now()): string {
    return new Date(at).toISOString()
  }

  /** Runs a task once, at the given time. Returns a function that cancels it. */
  schedule(time: number, run: () => void): () => void {
    const task = { at: time, run }
    const later = this.tasks.findLastIndex(other => other.at <= time) + 1
    this.tasks.splice(later, 0, task)
    if (later === 0) this.setTimer()
    return () => {
      const index = this.tasks.indexOf(task)
      if (index >= 0) this.tasks.splice(index, 1)
    }
  }

  advance(ms: number) {
    const until = this.now() + ms
    this.runDue(until, task => {
      // Each task sees the time it was scheduled for, not the end of the jump.
      this.offsetMs += Math.max(0, task.at - this.now())
    })
    this.offsetMs += Math.max(0, until - this.now())
    this.afterTasks()
    this.setTimer()
  }

  /**
   * Moves the clock back, so that seed data can be created in the past. Returns a function that moves it
   * forward to the present again and runs what falls due on the way.
   */
  rewind(ms: number): () => void {
    const presentOffset = this.offsetMs
    this.offsetMs -= ms
    return () => this.advance(presentOffset - this.offsetMs)
  }

  stop() {
    clearTimeout(this.timer)
    this.tasks = []
  }

  private runDue(until: number, beforeTask: (task: Task) => void = () => {}) {
    for (let task = this.tasks[0]; task && task.at <= until; task = this.tasks[0]) {
      this.tasks.shift()
      beforeTask(task)
      try {
        task.run()
      } catch (error) {
        this.onFailure(error)
      }
    }
  }

  private setTimer() {
    clearTimeout(this.timer)
    const next = this.tasks[0]
    if (!next) return
    // A timer can't wait longer than 2 ** 31 - 1 ms, so a longer wait takes several timers.
    const wait = Math.min(Math.max(0, next.at - this.now()), 2 ** 31 - 1)
    this.timer = setTimeout(() => {
      this.runDue(this.now())
      this.afterTasks()
      this.setTimer()
    }, wait)
    this.timer.unref()
  }
}
