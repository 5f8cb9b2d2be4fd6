import type { EngagementRecord, EngagementType, JoinOptions } from '@quorvex/api'
import type { CategoryKey } from '@quorvex/ui'
import { formatCount, money } from './labels'

/** What all screens need to know about a type of contest. */
type TypeConfig = {
  label: string
  /** The cost of an entry and the number of players. */
  subtitle: (engagement: EngagementRecord) => string
  /** The label of the card's button for players who haven't joined. */
  viewLabel: string
  joinOptions: JoinOptions
  /**
   * The texts of the setting that hides the player's name in all contests of this type. Undefined if there is
   * no such setting.
   */
  privacy: { label: string; hint: string } | undefined
}

/** Dollars that a player pays in for bidding when joining a calcutta, in addition to the cost of the entry. */
const CALCUTTA_ESCROW = 50

const TYPE_CONFIGS: Record<EngagementType, TypeConfig> = {
  competition: {
    label: "Pick'em",
    subtitle: entrySubtitle,
    viewLabel: 'View',
    joinOptions: {},
    privacy: {
      label: "Pick'ems and wagers",
      hint: 'Standings, and the picks other entrants can see',
    },
  },
  squares: {
    label: 'Squares',
    subtitle: engagement =>
      `${costOf(engagement)}/square · ${formatCount(playerCount(engagement), 'owner')}`,
    viewLabel: 'View board',
    joinOptions: {},
    privacy: { label: 'Squares', hint: 'Who holds each square, and the bids on the board' },
  },
  bracket: {
    label: 'Bracket',
    subtitle: entrySubtitle,
    viewLabel: 'View',
    joinOptions: {},
    privacy: { label: 'Brackets', hint: 'Standings and published brackets' },
  },
  calcutta: {
    label: 'Calcutta',
    subtitle: engagement => `Pot ${potOf(engagement)} · ${playerCount(engagement)} in`,
    viewLabel: 'View',
    joinOptions: { escrow_amount: CALCUTTA_ESCROW },
    privacy: { label: 'Calcuttas', hint: 'Who owns each lot, and the bidding' },
  },
  flash: {
    label: 'Flash Market',
    subtitle: engagement => formatCount(playerCount(engagement), 'response'),
    viewLabel: 'View',
    joinOptions: {},
    privacy: undefined,
  },
  poll: {
    label: 'Trivia',
    subtitle: engagement => {
      const cost = costOf(engagement)
      const hasPot = (engagement.prize_pool ?? 0) > 0
      const entry = hasPot ? `${cost} entry · ${potOf(engagement)} pot` : cost
      return `${entry} · ${playerCount(engagement)} playing`
    },
    viewLabel: 'View',
    joinOptions: {},
    privacy: { label: 'Polls', hint: 'How you answered' },
  },
}

function entrySubtitle(engagement: EngagementRecord): string {
  const { capacity } = engagement
  const places = capacity ? ` of ${capacity}` : ''
  return `${costOf(engagement)} entry · ${playerCount(engagement)}${places} playing`
}

function costOf({ entry_cost, market_type }: EngagementRecord): string {
  const cost = entry_cost ?? 0
  return cost > 0 ? money(cost, market_type) : 'Free'
}

function potOf({ prize_pool, market_type }: EngagementRecord): string {
  return money(prize_pool ?? 0, market_type)
}

function playerCount({ participant_count = 0 }: EngagementRecord): number {
  return participant_count
}

export function isFull(engagement: EngagementRecord): boolean {
  return playerCount(engagement) >= (engagement.capacity || Infinity)
}

/** A newer version of the service may send types that this app doesn't know. */
function isKnownType(type: string): type is EngagementType {
  return Object.hasOwn(TYPE_CONFIGS, type)
}

export function typeLabel(type: string): string {
  return isKnownType(type) ? TYPE_CONFIGS[type].label : type
}

type TypeIdentity = { icon: CategoryKey; category: CategoryKey; label: string }

/** Returns the icon, the colour category and the label of a type of contest. */
export function typeIdentity(type: string): TypeIdentity {
  const category = isKnownType(type) ? type : 'markets'
  return { icon: category, category, label: typeLabel(type) }
}

export function competitionLabel({
  engagement_type,
  scoring_mode,
}: Pick<EngagementRecord, 'engagement_type' | 'scoring_mode'>): string {
  if (engagement_type !== 'competition' || !scoring_mode) return typeLabel(engagement_type)
  return scoring_mode === 'net' ? 'Wager' : "Pick'em"
}

export function engagementSubtitle(engagement: EngagementRecord): string {
  const { engagement_type: type } = engagement
  return isKnownType(type) ? TYPE_CONFIGS[type].subtitle(engagement) : entrySubtitle(engagement)
}

export function primaryActionLabel({ my_entry, status, engagement_type: type }: EngagementRecord) {
  if (status === 'settled') return 'View results'
  if (my_entry?.status === 'active') return 'Play'
  return isKnownType(type) ? TYPE_CONFIGS[type].viewLabel : 'View'
}

export function defaultJoinOptions({ engagement_type: type }: EngagementRecord): JoinOptions {
  return isKnownType(type) ? TYPE_CONFIGS[type].joinOptions : {}
}

/** The types of contests for which players can hide their name, with the texts of that setting. */
export const PRIVACY_TYPES = Object.entries(TYPE_CONFIGS).flatMap(([type, { privacy }]) =>
  privacy ? [{ type: type as EngagementType, ...privacy }] : [],
)
