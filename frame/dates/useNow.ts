import { wakeAt } from '@quorvex/platform/alarm'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { type DateValue, timeOf } from '@quorvex/ui'
import { useSyncExternalStore } from 'react'
import { minuteOf, nextMinute, nextOf } from './moments'

/**
 * Returns the service's time, rounded down to the minute or to the latest of the given moments, such as the
 * start of a game. The component re-renders when it changes. Pass several moments as an array, because React
 * Compiler memoises nothing around a hook call with `...`.
 */
export function useNow(...moments: (DateValue | DateValue[])[]): number {
  const { sleep, tell } = clockOf(moments.flat().map(timeOf).filter(Number.isFinite).join())
  return useSyncExternalStore(sleep, tell)
}

/**
 * Returns the arguments for `useSyncExternalStore`. The key is a string, so that
 * React Compiler can memoise the call.
 */
function clockOf(key: string) {
  const times = key ? key.split(',').map(Number) : []
  return {
    // Stays the same until the next minute or moment, because React needs a stable value while it renders.
    tell: () => {
      const now = serviceTime().getTime()
      return Math.max(minuteOf(now), ...times.filter(time => time <= now))
    },
    sleep: (wake: () => void) => wakeAt(now => Math.min(nextMinute(now), nextOf(times, now)), wake),
  }
}
