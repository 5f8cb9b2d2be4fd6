import { type ExpiryConfig, isFarAhead, resolveExpiry } from '../orders/expiry'

// Made once: making one takes longer than drawing the rest of the card.
const TIME = new Intl.DateTimeFormat(undefined, { hour: 'numeric', minute: '2-digit' })
const DAY = new Intl.DateTimeFormat(undefined, { month: 'short', day: 'numeric' })

/** When the order ends, to follow "Expires". */
export function expiryPhrase(
  config: ExpiryConfig,
  scheduledAt: string | undefined,
  now = new Date(),
): string {
  const end = new Date(resolveExpiry(config, scheduledAt, now))
  if (config.preset !== 'game' && isFarAhead(end, now)) return 'when you cancel it'
  const time = TIME.format(end)
  const when =
    end.toDateString() === now.toDateString() ? `today at ${time}` : `${DAY.format(end)}, ${time}`
  const isAtStart = config.preset === 'game' && new Date(scheduledAt ?? '') > now
  return isAtStart ? `at contest start · ${when}` : when
}
