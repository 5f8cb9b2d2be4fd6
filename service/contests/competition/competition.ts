import type { Outcome } from '@quorvex/service/exchange'
import { Cents, Count, fields, OneOf, Optional, validatorFor } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { ContestFields } from '../core/contestFields'
import { defineContestState } from '../core/defineContestState'
import type { Engagement } from '../core/engagement'

/** The data that only pick'ems and wager contests have. Amounts are in cents. */
export type Competition = {
  /** "wins" counts correct picks, "net" the profit from stakes. */
  scoring: 'wins' | 'net'
  payoutMode: PayoutMode
  /** How many picks a complete entry has. No more are allowed. 0 means any number. */
  requiredPicks: number
  /** How much each player can stake in total. */
  startingBalance: number
  selections: Selection[]
  picks: PlayerPick[]
  parlays: Parlay[]
}

export type Selection = {
  selection_id: string
  outcome: Outcome
  title: string
  subtitle?: string
}

export type PlayerPick = {
  pick_id: string
  player_id: string
  selection: Selection
  /** American odds at the time of the pick. Missing if there was no price. */
  odds?: number
  stake: number
  /** What the pick pays if it wins, including the stake. */
  potential: number
}

/**
 * A pick in a parlay, with its exact price in dollars. If another leg is called off, the parlay's odds are
 * calculated again from these prices. With the rounded American odds, the payout would be a few cents off.
 */
type Leg = PlayerPick & { price: number }

export type Parlay = {
  parlay_id: string
  player_id: string
  legs: Leg[]
  odds: number
  stake: number
  potential: number
}

/** How the pot is divided: percentages by place, or equal shares for the better half of the players. */
export const PAYOUT_MODES = {
  battle_royale: [100],
  podium: [50, 30, 20],
  top_ten: [25, 18, 14, 11, 9, 7, 6, 4, 3, 3],
  double_up: 'top half',
} as const satisfies Record<string, readonly number[] | 'top half'>

type PayoutMode = keyof typeof PAYOUT_MODES

export const { of: competitionOf, set: setCompetition } = defineContestState<Competition>()

const parseCompetition = validatorFor(
  fields({
    scoring_mode: Optional(OneOf('wins', 'net')),
    payout_mode: Optional(OneOf('battle_royale', 'podium', 'top_ten', 'double_up')),
    required_picks: Optional(Count),
    starting_balance: Optional(Cents),
  }),
)

export function create(_world: World, engagement: Engagement, given: ContestFields) {
  const game = parseCompetition(given)
  const { scoring_mode = 'wins', starting_balance = 0 } = game
  if (scoring_mode === 'net' && starting_balance === 0) {
    throw new Refusal(400, 'Players need a balance to stake from.')
  }
  setCompetition(engagement, {
    scoring: scoring_mode,
    payoutMode: game.payout_mode ?? 'battle_royale',
    requiredPicks: game.required_picks ?? 0,
    startingBalance: starting_balance,
    selections: [],
    picks: [],
    parlays: [],
  })
}
