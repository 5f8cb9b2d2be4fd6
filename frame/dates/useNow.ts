import { wakeAt } from '@quorvex/platform/alarm'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { type DateValue, timeOf } from '@quorvex/ui'
import { useSyncExternalStore } from 'react'
import { minuteOf, nextMinute, nextOf } from './moments'

/**
 * The service's time: to the minute, and exact about the moments that are named here. Games start, entries close
 * and days end while a page stays open: the caller is drawn anew when that happens. Several moments come as a list:
 * of a hook that is called with `...` the compiler would memoise nothing.
 */
export function useNow(...moments: (DateValue | DateValue[])[]): number {
  const { sleep, tell } = clockOf(moments.flat().map(timeOf).filter(Number.isFinite).join())
  return useSyncExternalStore(sleep, tell)
}

/** The same clock for the same moments. */
function clockOf(key: string) {
  const times = key ? key.split(',').map(Number) : []
  return {
    // It stays the same until the next of them, as it must while a page is drawn.
    tell: () => {
      const now = serviceTime().getTime()
      return Math.max(minuteOf(now), ...times.filter(time => time <= now))
    },
    sleep: (wake: () => void) => wakeAt(now => Math.min(nextMinute(now), nextOf(times, now)), wake),
  }
}
