import { type ExpiryConfig, resolveExpiry } from '../orders/expiry'

/** When the order ends, to follow "Expires". */
export function expiryPhrase(
  config: ExpiryConfig,
  scheduledAt: string | undefined,
  now = new Date(),
): string {
  if (config.preset === 'gtc') return 'when you cancel it'
  const end = new Date(resolveExpiry(config, scheduledAt, now))
  const time = end.toLocaleTimeString(undefined, { hour: 'numeric', minute: '2-digit' })
  const day = end.toLocaleDateString(undefined, { month: 'short', day: 'numeric' })
  const when = end.toDateString() === now.toDateString() ? `today at ${time}` : `${day}, ${time}`
  const isAtStart = config.preset === 'game' && new Date(scheduledAt ?? '') > now
  return isAtStart ? `at contest start · ${when}` : when
}
