/**
 * The phone's clock, and timers as Android keeps them: while the app is in the background none of them
 * runs. Those that came due meanwhile run once when it is back. This comes before whatever sets one.
 */
type Timer = ReturnType<typeof setTimeout>
type Run = (...given: unknown[]) => void

const { Date: RealDate, setTimeout: startRealTimer } = globalThis

const started = new Set<Timer>()
const overdue = new Map<Timer, () => void>()
let isAway = false
let aheadMs = 0

/**
 * For whoever holds the phone: goes on while the app's own timers stand. What still waits when the walk is over
 * doesn't keep the run from ending.
 */
export const pause = (ms: number) => new Promise(resolve => startRealTimer(resolve, ms).unref())

/** The time away costs the walk nothing: only the clock goes on by so much. */
export function stopTimers(awayMs: number) {
  isAway = true
  aheadMs += awayMs
}

/** As long as the app shows a message that went well. */
const MESSAGE_MS = 4_000

/** At the first look after it has come, a message may not have its place yet. */
const LOOKS = 3

let looks = 0
const unread = new Map<() => void, number>()

/** On a busy machine a message would be over before the walk looks: it stays until then. */
export function noteLook() {
  looks += 1
  for (const [run, until] of unread) {
    if (looks < until) continue
    unread.delete(run)
    startRealTimer(run)
  }
}

export function resumeTimers() {
  isAway = false
  const due = [...overdue.values()]
  overdue.clear()
  for (const run of due) run()
}

/** An app that goes on would keep the run from ending. */
export function switchOff() {
  for (const timer of started) clearTimeout(timer)
}

globalThis.Date = new Proxy(RealDate, {
  construct: (_date, given, made) =>
    Reflect.construct(RealDate, given.length > 0 ? given : [RealDate.now() + aheadMs], made),
  get: (date, name) => (name === 'now' ? () => RealDate.now() + aheadMs : Reflect.get(date, name)),
})

globalThis.setTimeout = standing(globalThis.setTimeout)
globalThis.setInterval = standing(globalThis.setInterval)
globalThis.clearTimeout = forgetting(globalThis.clearTimeout)
globalThis.clearInterval = forgetting(globalThis.clearInterval)

function standing<Start extends object>(start: Start): Start {
  return new Proxy(start, {
    apply(_start, self, [run, ms, ...given]: [Run, number, ...unknown[]]) {
      const until = looks + LOOKS
      const fire = () => {
        if (isAway) overdue.set(timer, () => run(...given))
        else if (ms === MESSAGE_MS && looks < until) unread.set(() => run(...given), until)
        else run(...given)
      }
      const timer: Timer = Reflect.apply(start as () => Timer, self, [fire, ms] as never)
      started.add(timer)
      return timer
    },
  })
}

function forgetting<Clear extends object>(clear: Clear): Clear {
  return new Proxy(clear, {
    apply(_clear, self, [timer]: [Timer]) {
      overdue.delete(timer)
      started.delete(timer)
      return Reflect.apply(clear as () => void, self, [timer] as never)
    },
  })
}
