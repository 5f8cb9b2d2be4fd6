import type { Outcome } from '@quorvex/service/exchange'
import { Cents, Count, fields, Optional, readerOf, Word } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement } from '../core/engagement'
import type { Given } from '../core/given'
import { playState } from '../core/playState'

/** The data that contests with picks have beside that of all contests. Amounts are in cents. */
export type Game = {
  /** "wins" counts correct picks, "net" the profit from stakes. */
  scoring: 'wins' | 'net'
  payoutMode: PayoutMode
  /** How many picks a complete entry has. No more are allowed. 0 means any number. */
  requiredPicks: number
  /** How much each player can stake in total. */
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
  /** American odds at the time of the pick. Missing if there was no price. */
  odds?: number
  stake: number
  /** What the pick pays if it wins, including the stake. */
  potential: number
}

/**
 * A pick in a parlay, with its exact price in dollars. If another leg is called off, the parlay's odds are
 * calculated again, and with rounded odds the payout would be a few cents off.
 */
type Leg = Pick & { price: number }

export type Parlay = {
  parlay_id: string
  player_id: string
  legs: Leg[]
  odds: number
  stake: number
  potential: number
}

/** How the pot is divided: percentages by place, or equal shares for the better half of the players. */
export const PAYOUTS = {
  battle_royale: [100],
  podium: [50, 30, 20],
  top_ten: [25, 18, 14, 11, 9, 7, 6, 4, 3, 3],
  double_up: 'top half',
} as const satisfies Record<string, readonly number[] | 'top half'>

type PayoutMode = keyof typeof PAYOUTS

export const { of: gameOf, set: setGame } = playState<Game>()

const readGame = readerOf(
  fields({
    scoring_mode: Optional(Word('wins', 'net')),
    payout_mode: Optional(Word('battle_royale', 'podium', 'top_ten', 'double_up')),
    required_picks: Optional(Count),
    starting_balance: Optional(Cents),
  }),
)

export function create(_world: World, engagement: Engagement, given: Given) {
  const game = readGame(given)
  const { scoring_mode = 'wins', starting_balance = 0 } = game
  if (scoring_mode === 'net' && starting_balance === 0) {
    throw new Refusal(400, 'Players need a balance to stake from.')
  }
  setGame(engagement, {
    scoring: scoring_mode,
    payoutMode: game.payout_mode ?? 'battle_royale',
    requiredPicks: game.required_picks ?? 0,
    startingBalance: starting_balance,
    selections: [],
    picks: [],
    parlays: [],
  })
}
