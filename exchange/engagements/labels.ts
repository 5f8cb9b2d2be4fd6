import type { EngagementRecord, MarketType } from '@quorvex/api'
import { currencyOf } from '@quorvex/exchange/money'
import { formatMoney, type Tone } from '@quorvex/ui'

const STATUS_BADGES: Record<string, { label: string; tone: Tone } | undefined> = {
  draft: { label: 'Draft', tone: 'neutral' },
  open: { label: 'Open', tone: 'positive' },
  locked: { label: 'In Progress', tone: 'info' },
  settled: { label: 'Final', tone: 'neutral' },
  cancelled: { label: 'Cancelled', tone: 'negative' },
  paused: { label: 'Paused', tone: 'warning' },
}

/** Formats an amount as "$12.50", or as "Z 12.50" in a practice contest. */
export function money(amount: number, marketType: MarketType = 'FOR_MONEY'): string {
  const currency = currencyOf(marketType)
  const digits = formatMoney(amount, { currency })
  // A non-breaking space keeps the currency and the number on the same line.
  return currency === 'USD' ? digits : `${currency}\u00a0${digits}`
}

export function statusLabel(status: string): string {
  return STATUS_BADGES[status]?.label ?? status
}

export function statusTone(status: string): Tone {
  return STATUS_BADGES[status]?.tone ?? 'neutral'
}

/** Formats a score as "7" or "7.50". */
export function formatScore(score: number | undefined): string {
  const figure = score ?? 0
  return Number.isInteger(figure) ? String(figure) : figure.toFixed(2)
}

/** Returns the count with its noun: "1 pick", "2 picks". */
export function formatCount(count: number, noun: string): string {
  return `${count} ${noun}${count === 1 ? '' : 's'}`
}

/** Returns the contest's id. Its key consists of the type and the id, such as "squares:812". */
export function engagementIdOf({ engagement_id, engagement_key }: EngagementRecord): string {
  return String(engagement_id ?? engagement_key.slice(engagement_key.indexOf(':') + 1))
}
