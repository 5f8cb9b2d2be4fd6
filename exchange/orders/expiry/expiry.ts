import type { ExpiryConfig } from '@quorvex/exchange/slip'
import { addDays, formatLocalDate } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'

export const EXPIRY_OPTIONS = [
  { value: 'game', label: 'Game' },
  { value: '5m', label: '5M' },
  { value: '1h', label: '1H' },
  { value: 'gtc', label: 'GTC' },
  { value: 'custom', label: 'Custom' },
] as const satisfies { value: ExpiryConfig['preset']; label: string }[]

export const EXPIRY_UNITS = [
  { value: 'sec', label: 'Seconds' },
  { value: 'min', label: 'Minutes' },
  { value: 'hour', label: 'Hours' },
  { value: 'day', label: 'Days' },
] as const satisfies { value: ExpiryConfig['customUnit']; label: string }[]

export const DEFAULT_EXPIRY_CONFIG: ExpiryConfig = {
  preset: 'game',
  customValue: 30,
  customUnit: 'sec',
}

const MINUTE_MS = 60_000
const HOUR_MS = 3_600_000
const UNIT_MS = { sec: 1_000, min: MINUTE_MS, hour: HOUR_MS, day: 24 * HOUR_MS }

/**
 * By default, an order expires when the game starts. If the start has passed or isn't known, it expires after
 * five minutes.
 */
export function defaultExpiryFor(
  scheduledAt: string | undefined,
  now = serviceTime(),
): ExpiryConfig {
  const preset = futureStart(scheduledAt, now) ? 'game' : '5m'
  return { ...DEFAULT_EXPIRY_CONFIG, preset }
}

/** Returns when the order expires, in the service's format. */
export function resolveExpiry(
  config: ExpiryConfig,
  scheduledAt: string | undefined,
  now = serviceTime(),
): string {
  return expiryDate(config, scheduledAt, now).toISOString()
}

const FAR_AHEAD_MS = 300 * UNIT_MS.day

/**
 * Whether the order expires so late that the market surely closes first. If the date is shown, it needs its
 * year: without it, a date a year from now would look like today's.
 */
export function isFarAhead(end: Date, now: Date): boolean {
  return end.getTime() - now.getTime() > FAR_AHEAD_MS
}

/** Returns when the order expires, in words for the player. */
export function expiryCaption(
  config: ExpiryConfig,
  scheduledAt: string | undefined,
  now = serviceTime(),
): string {
  const end = expiryDate(config, scheduledAt, now)
  if (isFarAhead(end, now)) return 'Stays until the market closes'
  return formatLocalDate(end, 'weekdayDayTime')
}

function expiryDate(config: ExpiryConfig, scheduledAt: string | undefined, now: Date): Date {
  switch (config.preset) {
    case 'game':
      return futureStart(scheduledAt, now) ?? addMs(now, 5 * MINUTE_MS)
    case '5m':
      return addMs(now, 5 * MINUTE_MS)
    case '1h':
      return addMs(now, HOUR_MS)
    case 'gtc':
      return yearFrom(now)
    case 'custom':
      return customExpiry(config, now)
  }
}

function customExpiry({ customValue, customUnit }: ExpiryConfig, now: Date): Date {
  const count = customValue > 0 ? customValue : 1
  const latest = yearFrom(now)
  // The player can type any number of digits, so the date could be beyond what `Date` supports.
  if (count * UNIT_MS[customUnit] >= latest.getTime() - now.getTime()) return latest
  // Whole days are added by date, because a day can have 23 or 25 hours.
  const days = customUnit === 'day' ? Math.trunc(count) : 0
  return addMs(addDays(now, days), (count - days) * UNIT_MS[customUnit])
}

/** Returns the start, if it is known and in the future. */
function futureStart(scheduledAt: string | undefined, now: Date): Date | undefined {
  const start = new Date(scheduledAt ?? '')
  return start > now ? start : undefined
}

function addMs(now: Date, ms: number): Date {
  return new Date(now.getTime() + ms)
}

function yearFrom(now: Date): Date {
  const date = new Date(now)
  date.setFullYear(date.getFullYear() + 1)
  return date
}

const DEFAULT_DAYS = 30

/** Returns when the order expires: 30 days from now, if the player hasn't chosen. */
export function expiryOf({ expire_time }: { expire_time?: string }): string {
  return expire_time ?? addDays(serviceTime(), DEFAULT_DAYS).toISOString()
}
