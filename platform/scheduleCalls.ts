import { AppState, type NativeEventSubscription } from 'react-native'
import { onTimeCorrected, serviceTime } from './serviceTime'

/** The maximum delay of `setTimeout`. */
const MAX_DELAY_MS = 2 ** 31 - 1

type ScheduledCall = {
  /** Returns the next time after `now` at which to call `wake`, or Infinity if there is none. */
  next: (now: number) => number
  dueAt: number
  wake: () => void
}

const scheduledCalls = new Set<ScheduledCall>()
let timer: ReturnType<typeof setTimeout> | undefined
let appStateSubscription: NativeEventSubscription | undefined

// Times that were calculated with a wrong clock may be hours off, so calculate all of them again.
onTimeCorrected(() => runDueCalls({ all: true }))

/**
 * Calls `wake` at each time that `next` returns. If that time passes while the app is in the background,
 * where timers pause, `wake` is called when the app returns. It is also called when the device's clock turns
 * out to be wrong. Returns the function that cancels all this.
 */
export function scheduleCalls(next: ScheduledCall['next'], wake: () => void): () => void {
  const scheduled = { next, wake, dueAt: next(serviceTime().getTime()) }
  scheduledCalls.add(scheduled)
  appStateSubscription ??= AppState.addEventListener(
    'change',
    state => state === 'active' && runDueCalls(),
  )
  setTimer()
  return () => {
    scheduledCalls.delete(scheduled)
    if (scheduledCalls.size > 0) return
    clearTimeout(timer)
    appStateSubscription?.remove()
    appStateSubscription = undefined
  }
}

function runDueCalls({ all = false } = {}) {
  const now = serviceTime().getTime()
  for (const scheduled of scheduledCalls) {
    if (!all && scheduled.dueAt > now) continue
    scheduled.dueAt = scheduled.next(now)
    scheduled.wake()
  }
  setTimer()
}

function setTimer() {
  clearTimeout(timer)
  const first = Math.min(...[...scheduledCalls].map(({ dueAt }) => dueAt))
  if (first === Number.POSITIVE_INFINITY) return
  timer = setTimeout(() => runDueCalls(), Math.min(first - serviceTime().getTime(), MAX_DELAY_MS))
}
