import type { Outcome } from '@quorvex/service/exchange'
import { Cents, Count, fields, Optional, readerOf, Word } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement } from '../core/engagement'
import type { Given } from '../core/given'
import { playState } from '../core/playState'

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

/** Keeps its exact price, in dollars: from rounded odds, what is left of a parlay would return other cents. */
type Leg = Pick & { price: number }

export type Parlay = {
  parlay_id: string
  player_id: string
  legs: Leg[]
  odds: number
  stake: number
  potential: number
}

/** What each place is worth, or the part of the field that shares the pot evenly. */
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
