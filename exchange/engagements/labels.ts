import type { EngagementRecord, MarketType } from '@quorvex/api'
import { currencyOf } from '@quorvex/exchange/money'
import { formatMoney, type Tone } from '@quorvex/ui'

const STATUSES: Record<string, { label: string; tone: Tone } | undefined> = {
  draft: { label: 'Draft', tone: 'neutral' },
  open: { label: 'Open', tone: 'positive' },
  locked: { label: 'In Progress', tone: 'info' },
  settled: { label: 'Final', tone: 'neutral' },
  cancelled: { label: 'Cancelled', tone: 'negative' },
  paused: { label: 'Paused', tone: 'warning' },
}

/** "$12.50", or "Z 12.50" in a practice contest. */
export function money(amount: number, marketType: MarketType = 'FOR_MONEY'): string {
  const currency = currencyOf(marketType)
  const figure = formatMoney(amount, { currency })
  // The space doesn't break: a line must not end between the mark and its figure.
  return currency === 'USD' ? figure : `${currency}\u00a0${figure}`
}

export function statusLabel(status: string): string {
  return STATUSES[status]?.label ?? status
}

export function statusTone(status: string): Tone {
  return STATUSES[status]?.tone ?? 'neutral'
}

/** 7, or 7.50. */
export function scoreText(score: number | undefined): string {
  const figure = score ?? 0
  return Number.isInteger(figure) ? String(figure) : figure.toFixed(2)
}

/** "1 pick", "2 picks". */
export function counted(count: number, thing: string): string {
  return `${count} ${thing}${count === 1 ? '' : 's'}`
}

/** The part of the key after its type: squares:812 is board 812. */
export function engagementIdOf({ engagement_id, engagement_key }: EngagementRecord): string {
  return String(engagement_id ?? engagement_key.slice(engagement_key.indexOf(':') + 1))
}
