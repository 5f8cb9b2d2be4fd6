import { isFarAhead, resolveExpiry } from '@quorvex/exchange/orders'
import type { ExpiryConfig } from '@quorvex/exchange/slip'
import { localDate } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'

/** Describes when the order ends, as the continuation of "Expires". */
export function expiryPhrase(
  config: ExpiryConfig,
  scheduledAt: string | undefined,
  now = serviceTime(),
): string {
  if (config.preset === 'gtc') return 'when you cancel it'
  const end = new Date(resolveExpiry(config, scheduledAt, now))
  const time = localDate(end, 'time')
  const moment =
    end.toDateString() === now.toDateString()
      ? `today at ${time}`
      : `${localDate(end, isFarAhead(end, now) ? 'date' : 'day')}, ${time}`
  // Non-breaking spaces keep the date and time on one line. On a narrow ticket the text may wrap before it.
  const when = moment.replaceAll(' ', '\u00A0')
  return config.preset === 'game' && new Date(scheduledAt ?? '') > now
    ? `at contest start · ${when}`
    : when
}
