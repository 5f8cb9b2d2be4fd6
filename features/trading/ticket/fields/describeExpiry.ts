import { isFarAhead, resolveExpiry } from '@quorvex/exchange/orders'
import type { ExpiryConfig } from '@quorvex/exchange/slip'
import { formatLocalDate } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'

/** Describes when the order ends, as the continuation of "Expires". */
export function describeExpiry(
  config: ExpiryConfig,
  scheduledAt: string | undefined,
  now = serviceTime(),
): string {
  if (config.preset === 'gtc') return 'when you cancel it'
  const end = new Date(resolveExpiry(config, scheduledAt, now))
  const time = formatLocalDate(end, 'time')
  const dateAndTime =
    end.toDateString() === now.toDateString()
      ? `today at ${time}`
      : `${formatLocalDate(end, isFarAhead(end, now) ? 'date' : 'day')}, ${time}`
  // Non-breaking spaces keep the date and time on one line. On a narrow ticket the text may wrap before it.
  const when = dateAndTime.replaceAll(' ', '\u00A0')
  return config.preset === 'game' && new Date(scheduledAt ?? '') > now
    ? `at contest start · ${when}`
    : when
}
