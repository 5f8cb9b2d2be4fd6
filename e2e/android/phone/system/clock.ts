/**
 * Replaces the clock and timers with those of the phone. As on Android, no timer fires while the app is in
 * the background. Those that were due in that time fire once when the app returns. This module has to load
 * before any code that starts a timer.
 */
type Timer = ReturnType<typeof setTimeout>
type Run = (...args: unknown[]) => void

const { Date: RealDate, setTimeout: startRealTimer } = globalThis

const started = new Set<Timer>()
const overdue = new Map<Timer, () => void>()
let isInBackground = false
let clockOffsetMs = 0

/**
 * Waits in real time, even while the app's timers are stopped. A pause that is still pending at the end of
 * the tests doesn't keep the process alive.
 */
export const pause = (ms: number) => new Promise(resolve => startRealTimer(resolve, ms).unref())

/** Stops the app's timers, and moves its clock forward instead of waiting that long. */
export function stopTimers(awayMs: number) {
  isInBackground = true
  clockOffsetMs += awayMs
}

/** How long the app shows most toasts. Any timer of this length is assumed to belong to a toast. */
const TOAST_MS = 4_000

/**
 * How often the test looks at the screen before a toast may disappear. One look isn't enough, because the
 * toast may not be in its final position yet.
 */
const MIN_LOOKS = 3

let looks = 0
const unseenToasts = new Map<() => void, number>()

/**
 * Called whenever the test looks at the screen. Removes toasts whose time is over, but only after
 * the test has looked often enough to see them. On a busy machine, a toast could otherwise
 * disappear before the first look.
 */
export function countLook() {
  looks += 1
  for (const [run, until] of unseenToasts) {
    if (looks < until) continue
    unseenToasts.delete(run)
    startRealTimer(run)
  }
}

export function resumeTimers() {
  isInBackground = false
  const due = [...overdue.values()]
  overdue.clear()
  for (const run of due) run()
}

/** Clears the timers that the app has started. They would keep the process alive. */
export function clearTimers() {
  for (const timer of started) clearTimeout(timer)
}

globalThis.Date = new Proxy(RealDate, {
  construct: (_date, args, newTarget) =>
    Reflect.construct(
      RealDate,
      args.length > 0 ? args : [RealDate.now() + clockOffsetMs],
      newTarget,
    ),
  get: (date, name) =>
    name === 'now' ? () => RealDate.now() + clockOffsetMs : Reflect.get(date, name),
})

globalThis.setTimeout = pauseInBackground(globalThis.setTimeout)
globalThis.setInterval = pauseInBackground(globalThis.setInterval)
globalThis.clearTimeout = forgetWhenCleared(globalThis.clearTimeout)
globalThis.clearInterval = forgetWhenCleared(globalThis.clearInterval)

function pauseInBackground<Start extends object>(start: Start): Start {
  return new Proxy(start, {
    apply(_start, self, [run, ms, ...args]: [Run, number, ...unknown[]]) {
      const until = looks + MIN_LOOKS
      const fire = () => {
        if (isInBackground) overdue.set(timer, () => run(...args))
        else if (ms === TOAST_MS && looks < until) unseenToasts.set(() => run(...args), until)
        else run(...args)
      }
      const timer: Timer = Reflect.apply(start as () => Timer, self, [fire, ms] as never)
      started.add(timer)
      return timer
    },
  })
}

function forgetWhenCleared<Clear extends object>(clear: Clear): Clear {
  return new Proxy(clear, {
    apply(_clear, self, [timer]: [Timer]) {
      overdue.delete(timer)
      started.delete(timer)
      return Reflect.apply(clear as () => void, self, [timer] as never)
    },
  })
}
