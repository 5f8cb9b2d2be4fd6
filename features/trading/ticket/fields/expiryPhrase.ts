import { type ExpiryConfig, isFarAhead, resolveExpiry } from '@quorvex/exchange/orders'

// Made once: making one takes longer than drawing the rest of the card.
const TIME = new Intl.DateTimeFormat(undefined, { hour: 'numeric', minute: '2-digit' })
const DAY = new Intl.DateTimeFormat(undefined, { month: 'short', day: 'numeric' })
const DAY_AND_YEAR = new Intl.DateTimeFormat(undefined, { dateStyle: 'medium' })

/** When the order ends, to follow "Expires". */
export function expiryPhrase(
  config: ExpiryConfig,
  scheduledAt: string | undefined,
  now = new Date(),
): string {
  if (config.preset === 'gtc') return 'when you cancel it'
  const end = new Date(resolveExpiry(config, scheduledAt, now))
  const time = TIME.format(end)
  const moment =
    end.toDateString() === now.toDateString()
      ? `today at ${time}`
      : `${(isFarAhead(end, now) ? DAY_AND_YEAR : DAY).format(end)}, ${time}`
  // On a narrow ticket the line may end before it, but not within.
  const when = moment.replaceAll(' ', '\u00A0')
  const isAtStart = config.preset === 'game' && new Date(scheduledAt ?? '') > now
  return isAtStart ? `at contest start · ${when}` : when
}
