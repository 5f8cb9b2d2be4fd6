import type { Outcome } from '@quorvex/service/exchange'
import { type Input, optionalNumber } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import { playState } from '../core/kind'
import { priceIn, timeIn } from '../core/organising'
import { gradeInTime } from '../core/stages'
import type { Engagement } from '../core/state'

/** What a contest over picks adds to what all contests have. Amounts are cents. */
export type Game = {
  /** "wins" counts correct picks, "net" what stakes have returned. */
  scoring: 'wins' | 'net'
  payoutMode: PayoutMode
  /** How many picks make an entry complete, and no more than that; 0 sets no number. */
  requiredPicks: number
  /** What each entry may stake in all. */
  startingBalance: number
  selections: Selection[]
  picks: Pick[]
  parlays: Parlay[]
}

export type Selection = {
  selection_id: string
  outcome: Outcome
  title: string
  subtitle?: string
}

export type Pick = {
  pick_id: string
  player_id: string
  selection: Selection
  /** American, when it was made; absent where nobody quoted a price. */
  odds?: number
  stake: number
  /** What comes back when it wins, the stake included. */
  potential: number
}

export type Parlay = {
  parlay_id: string
  player_id: string
  legs: Pick[]
  odds: number
  stake: number
  potential: number
}

/** What each place is worth, or the part of the field that shares the pot evenly. */
export const PAYOUTS = {
  battle_royale: [100],
  podium: [50, 30, 20],
  top_ten: [28, 18, 13, 10, 8, 7, 5, 4, 4, 3],
  double_up: 'top half',
} as const satisfies Record<string, readonly number[] | 'top half'>

export type PayoutMode = keyof typeof PAYOUTS

const DAY = 24 * 3_600_000

export const { of: gameOf, set: setGame } = playState<Game>()

export function create(world: World, engagement: Engagement, input: Input) {
  const scoring = input.scoring_mode === 'net' ? 'net' : 'wins'
  const startingBalance = priceIn(input, 'starting_balance')
  if (scoring === 'net' && startingBalance === 0) {
    throw new Refusal(400, 'Players need a balance to stake from.')
  }
  const requiredPicks = optionalNumber(input, 'required_picks') ?? 0
  if (!Number.isInteger(requiredPicks) || requiredPicks < 0) {
    throw new Refusal(400, '"required_picks" must be a number of picks')
  }
  setGame(engagement, {
    scoring,
    payoutMode: payoutModeIn(input),
    requiredPicks,
    startingBalance,
    selections: [],
    picks: [],
    parlays: [],
  })
  // Nobody waits for ever for an organiser who has forgotten the contest.
  const ends_at = timeIn(input, 'end_datetime')
  if (ends_at !== undefined) gradeInTime(world, engagement, ends_at, DAY)
}

function payoutModeIn({ payout_mode = 'battle_royale' }: Input): PayoutMode {
  const modes = Object.keys(PAYOUTS) as PayoutMode[]
  const mode = modes.find(each => each === payout_mode)
  if (!mode) throw new Refusal(400, `"payout_mode" must be one of: ${modes.join(', ')}`)
  return mode
}
