import { AppState, type NativeEventSubscription } from 'react-native'
import { onTimeCorrected, serviceTime } from './serviceTime'

/** The maximum delay of `setTimeout`. */
const LONGEST_WAIT_MS = 2 ** 31 - 1

type Sleeper = {
  /** Returns the next time after `now` at which to call `wake`, or Infinity if there is none. */
  next: (now: number) => number
  due: number
  wake: () => void
}

const sleepers = new Set<Sleeper>()
let alarm: ReturnType<typeof setTimeout> | undefined
let returning: NativeEventSubscription | undefined

// Times that were calculated with a wrong clock may be hours off, so calculate all of them again.
onTimeCorrected(() => ring({ all: true }))

/**
 * Calls `wake` at each time that `next` returns. If that time passes while the app is in the background,
 * where timers pause, `wake` is called when the app returns. It is also called when the device's clock turns
 * out to be wrong. Returns the function that cancels all this.
 */
export function wakeAt(next: Sleeper['next'], wake: () => void): () => void {
  const sleeper = { next, wake, due: next(serviceTime().getTime()) }
  sleepers.add(sleeper)
  returning ??= AppState.addEventListener('change', state => state === 'active' && ring())
  setAlarm()
  return () => {
    sleepers.delete(sleeper)
    if (sleepers.size > 0) return
    clearTimeout(alarm)
    returning?.remove()
    returning = undefined
  }
}

function ring({ all = false } = {}) {
  const now = serviceTime().getTime()
  for (const sleeper of sleepers) {
    if (!all && sleeper.due > now) continue
    sleeper.due = sleeper.next(now)
    sleeper.wake()
  }
  setAlarm()
}

function setAlarm() {
  clearTimeout(alarm)
  const first = Math.min(...[...sleepers].map(({ due }) => due))
  if (first === Number.POSITIVE_INFINITY) return
  alarm = setTimeout(() => ring(), Math.min(first - serviceTime().getTime(), LONGEST_WAIT_MS))
}
