import type { EngagementType } from '@quorvex/api'
import { parseAmount } from '@quorvex/exchange/money'
import type { UploadedImage } from '@quorvex/ui'
import type { ContestSelection, PlayMode } from '../selections/selections'

/** Only the operator creates contests of these types. */
type OperatorOnlyType = 'bracket' | 'calcutta' | 'flash' | 'poll'

/** The types of contest that players can create. */
export type CreateType = Exclude<EngagementType, OperatorOnlyType>

type TypeRules = {
  /** Whether players pick from selections of many games, or the contest is about a single game. */
  playedOn: 'selections' | 'game'
  /** If set, only games of this sport can be chosen. */
  sport?: 'football'
  /** The entry cost to start with, if the cost chosen so far is 0. */
  defaultCost?: string
}

export const TYPE_RULES: Record<CreateType, TypeRules> = {
  competition: { playedOn: 'selections' },
  // A free board would have no pot to pay out.
  squares: { playedOn: 'game', sport: 'football', defaultCost: '0.50' },
}

/** The fields of every contest, as the organiser typed them. */
export type CreateShared = {
  title: string
  description: string
  image?: UploadedImage
  /** In dollars. For a squares board, the minimum bid for a square. */
  entry_cost: string
  capacity: string
  /** When entries close or, for a squares board, the auction. */
  scheduled_datetime: string
  invite_only: boolean
  /** If empty, the service generates a code. */
  competition_code: string
}

/** The fields that only some formats have. */
export type CreateExtras = {
  /** "1" is a pick'em, "2" a wager contest. */
  competition_type_id: '1' | '2'
  competition_result_type_id: string
  payout_mode: 'battle_royale' | 'podium' | 'double_up' | 'top_ten'
  /** How early entries close. */
  close_offset: 'deadline' | '1h' | '3h' | 'first'
  max_pick_count: string
  initial_balance: string
  selections: ContestSelection[]
  league_id?: string
  /**
   * The game whose score decides a squares board. It stays chosen while the games of another day are listed.
   */
  game?: { event_id: string; kickoff: number }
  /** When the auction closes, relative to kickoff. */
  squares_close_offset: '-10m' | '-5m' | 'kickoff' | '5m' | '10m'
  squares_auction_type: 'live' | 'silent'
  /** How many periods pay. */
  payout_frequency: '1' | '2' | '4'
  /** Whether owners may sell squares to each other after the auction. */
  secondary_market: boolean
}

export type ContestFields = { type?: CreateType; shared: CreateShared; extras: CreateExtras }

const DAY_MS = 86_400_000

export function emptyShared(now: number): CreateShared {
  return {
    title: '',
    description: '',
    entry_cost: '0',
    capacity: '50',
    scheduled_datetime: new Date(now + 2 * DAY_MS).toISOString(),
    invite_only: false,
    competition_code: '',
  }
}

export const EMPTY_EXTRAS: CreateExtras = {
  competition_type_id: '1',
  competition_result_type_id: '1',
  payout_mode: 'battle_royale',
  close_offset: 'deadline',
  max_pick_count: '3',
  initial_balance: '1000',
  selections: [],
  squares_close_offset: '5m',
  squares_auction_type: 'live',
  payout_frequency: '4',
  secondary_market: false,
}

/** Returns the selections that players pick from. Selections chosen for another format don't count. */
export function selectionsOf({ type, extras }: ContestFields): ContestSelection[] {
  return type && TYPE_RULES[type].playedOn === 'selections' ? extras.selections : []
}

export function modeOf({ competition_type_id }: CreateExtras): PlayMode {
  return competition_type_id === '2' ? 'wager' : 'pickem'
}

export function isPickem({ type, extras }: ContestFields): boolean {
  return type === 'competition' && modeOf(extras) === 'pickem'
}

export function isWager({ type, extras }: ContestFields): boolean {
  return type === 'competition' && modeOf(extras) === 'wager'
}

/** Parses a number of players or picks. Returns NaN unless it is a whole number. */
export function parseCount(text: string): number {
  const count = parseAmount(text)
  return Number.isInteger(count) ? count : Number.NaN
}
