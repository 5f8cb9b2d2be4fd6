import { AppState, type NativeEventSubscription } from 'react-native'
import { onTimeCorrected, serviceTime } from './serviceTime'

/** The longest wait that a timer takes. */
const LONGEST_WAIT_MS = 2 ** 31 - 1

type Sleeper = {
  /** The moment after this one at which to wake; endless when there is none. */
  next: (now: number) => number
  due: number
  wake: () => void
}

const sleepers = new Set<Sleeper>()
let alarm: ReturnType<typeof setTimeout> | undefined
let returning: NativeEventSubscription | undefined

// Whoever sleeps by a clock that was hours fast would sleep for hours.
onTimeCorrected(() => ring({ all: true }))

/**
 * Wakes its caller at each moment that `next` names, or as soon as the app is back from the background,
 * where timers pause, or finds that its clock was wrong. Gives the way to stop.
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
