import { onEachTick } from '@quorvex/ui'
import { useSyncExternalStore } from 'react'

const MINUTE_MS = 60_000

/**
 * The time, to the minute. Games start and days end while the app stays open: what depends on the
 * clock is drawn anew for it.
 */
export function useMinute(): number {
  return useSyncExternalStore(everyMinute, () => Math.floor(Date.now() / MINUTE_MS) * MINUTE_MS)
}

const everyMinute = (onChange: () => void) => onEachTick(MINUTE_MS, onChange)
