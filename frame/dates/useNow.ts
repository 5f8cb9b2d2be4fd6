import { scheduleCalls } from '@quorvex/platform/scheduleCalls'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { type DateValue, timeOf } from '@quorvex/ui'
import { useSyncExternalStore } from 'react'
import { nextMinute, nextTimeAfter, startOfMinute } from './moments'

/**
 * Returns the service's time, rounded down to the minute or to the latest of the given moments, such as the
 * start of a game. The component re-renders when it changes. Pass several moments as an array, because React
 * Compiler memoises nothing around a hook call with `...`.
 */
export function useNow(...moments: (DateValue | DateValue[])[]): number {
  const { subscribe, getTime } = createClock(
    moments.flat().map(timeOf).filter(Number.isFinite).join(),
  )
  return useSyncExternalStore(subscribe, getTime)
}

/**
 * Returns the arguments for `useSyncExternalStore`. The key is a string, so that
 * React Compiler can memoise the call.
 */
function createClock(key: string) {
  const times = key ? key.split(',').map(Number) : []
  return {
    // Stays the same until the next minute or moment, because React needs a stable value while it renders.
    getTime: () => {
      const now = serviceTime().getTime()
      return Math.max(startOfMinute(now), ...times.filter(time => time <= now))
    },
    subscribe: (listener: () => void) =>
      scheduleCalls(now => Math.min(nextMinute(now), nextTimeAfter(times, now)), listener),
  }
}
