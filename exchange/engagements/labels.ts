import type { EngagementRecord, JoinOptions, MarketType } from '@quorvex/api'
import { currencyOf } from '@quorvex/exchange/money'
import { CATEGORY_KEYS, type CategoryKey, formatMoney, type Tone } from '@quorvex/ui'

const ENGAGEMENT_TYPE_LABELS: Record<string, string | undefined> = {
  competition: "Pick'em",
  squares: 'Squares',
  bracket: 'Bracket',
  calcutta: 'Calcutta',
  flash: 'Flash Market',
  poll: 'Trivia',
}

const STATUSES: Record<string, { label: string; tone: Tone } | undefined> = {
  draft: { label: 'Draft', tone: 'neutral' },
  open: { label: 'Open', tone: 'positive' },
  locked: { label: 'In Progress', tone: 'info' },
  settled: { label: 'Final', tone: 'neutral' },
  cancelled: { label: 'Cancelled', tone: 'negative' },
  paused: { label: 'Paused', tone: 'warning' },
}

/** What a calcutta entrant pays in to bid with, beside the entry itself. */
const CALCUTTA_ESCROW = 50

/** "$12.50", or "Z 12.50" in a practice contest. */
export function money(amount: number, marketType: MarketType = 'FOR_MONEY'): string {
  const currency = currencyOf(marketType)
  const figure = formatMoney(amount, { currency })
  // The space doesn't break: a line must not end between the mark and its figure.
  return currency === 'USD' ? figure : `${currency}\u00a0${figure}`
}

export function typeLabel(type: string): string {
  return ENGAGEMENT_TYPE_LABELS[type] ?? type
}

export function statusLabel(status: string): string {
  return STATUSES[status]?.label ?? status
}

export function statusTone(status: string): Tone {
  return STATUSES[status]?.tone ?? 'neutral'
}

type TypeIdentity = { icon: CategoryKey; category: CategoryKey; label: string }

/** How a type of contest looks wherever it is named. */
export function typeIdentity(type: string): TypeIdentity {
  const category = CATEGORY_KEYS.find(key => key === type) ?? 'markets'
  return { icon: category, category, label: typeLabel(type) }
}

export function competitionLabel({
  engagement_type,
  scoring_mode,
}: Pick<EngagementRecord, 'engagement_type' | 'scoring_mode'>): string {
  if (engagement_type !== 'competition' || !scoring_mode) return typeLabel(engagement_type)
  return scoring_mode === 'net' ? 'Wager' : "Pick'em"
}

/** What it costs, and how many are in. */
export function engagementSubtitle(engagement: EngagementRecord): string {
  const { engagement_type, market_type, capacity } = engagement
  const players = engagement.participant_count ?? 0
  const entryCost = Number(engagement.entry_cost ?? 0)
  const prizePool = Number(engagement.prize_pool ?? 0)
  const cost = entryCost > 0 ? money(entryCost, market_type) : 'Free'
  const pot = money(prizePool, market_type)
  switch (engagement_type) {
    case 'squares':
      return `${cost}/square · ${counted(players, 'owner')}`
    case 'calcutta':
      return `Pot ${pot} · ${players} in`
    case 'flash':
      return counted(players, 'response')
    case 'poll':
      return prizePool > 0
        ? `${cost} entry · ${pot} pot · ${players} playing`
        : `${cost} · ${players} playing`
    default:
      return `${cost} entry · ${players}${capacity ? ` of ${capacity}` : ''} playing`
  }
}

/** 7, or 7.50. */
export function scoreText(score: number | undefined): string {
  const figure = Number(score) || 0
  return Number.isInteger(figure) ? String(figure) : figure.toFixed(2)
}

/** "1 pick", "2 picks". */
export function counted(count: number, thing: string): string {
  return `${count} ${thing}${count === 1 ? '' : 's'}`
}

export function primaryActionLabel({ my_entry, status, engagement_type }: EngagementRecord) {
  if (status === 'settled') return 'View results'
  if (my_entry?.status === 'active' && status !== 'cancelled') return 'Play'
  return engagement_type === 'squares' ? 'View board' : 'View'
}

export function defaultJoinOptions({ engagement_type }: EngagementRecord): JoinOptions {
  return engagement_type === 'calcutta' ? { escrow_amount: CALCUTTA_ESCROW } : {}
}

/** The part of the key after its type: squares:812 is board 812. */
export function engagementIdOf({ engagement_id, engagement_key }: EngagementRecord): string {
  return String(engagement_id ?? engagement_key.slice(engagement_key.indexOf(':') + 1))
}
