import type { ContestType, Id, OrderContextHash } from '../transport/wire'

/**
 * The details of each type of contest, which come in addition to the `EngagementRecord`. Every field can be
 * missing.
 */
export type EngagementDetails = {
  competition: CompetitionDetail
  squares: SquaresDetail
  bracket: BracketDetail
  calcutta: CalcuttaDetail
  flash: FlashDetail
  poll: PollDetail
}

export type FeePreview = {
  pot?: number
  fee?: number
  /** A fraction of the pot. */
  fee_pct?: number
  /** What is paid out after the fee. */
  payout?: number
  /** The organiser set the fee. */
  overridden?: boolean
  /** This type of contest has no fee. */
  free?: boolean
}

/**
 * How entrants are ranked: "wins" by correct picks, in a pick'em contest; "net" by winnings, in a wager
 * contest.
 */
export type ScoringMode = 'wins' | 'net'

export type CompetitionDetail = {
  contracts?: CompetitionContract[]
  scoring_mode?: ScoringMode
  /** In a wager contest: what each entrant can stake in total, and what the player has left of it. */
  starting_balance?: number
  wager_balance?: number
  /** `required_picks_min` and `required_picks_max` take precedence over `required_picks`. */
  required_picks?: number
  required_picks_min?: number
  required_picks_max?: number
  /** "battle_royale", "double_up", "podium", "top_ten", "outpace" or "custom". */
  payout_mode?: string
  payout_rules?: CompetitionPayoutTier[]
  guaranteed_pot?: number
  fee_preview?: FeePreview
}

/** One selection that entrants can pick. */
export type CompetitionContract = {
  competition_contract_id?: Id
  order_context_hash: OrderContextHash
  event_id: Id
  event_type: ContestType
  market_id: Id
  /** Only "open" contracts can be picked. */
  status?: string
  sort_order?: number
  title?: string
  subtitle?: string
}

export type CompetitionPayoutTier = {
  tier?: number
  /** "place", "pct" or another kind. */
  tier_type?: string
  tier_amt?: number
  /** Per cent of the pot. */
  payout?: number
}

export type SquaresDetail = {
  squares?: Square[]
  my_squares?: Square[]
  my_bids?: SquaresBid[]
  my_holdings?: { square_v2_id: Id; ended_reason?: string }[]
  /** The number of sealed bids, keyed by square id. */
  bid_counts?: Record<string, number>
  offers?: SquaresOffer[]
  payout_rules?: SquaresPayoutRule[]
  period_scores?: SquaresPeriodScore[]
  results?: SquaresResult[]
  event?: { home?: SquaresTeam; away?: SquaresTeam }
  /** The minimum bid for a square. */
  square_price?: number
  pot?: number
  squares_sold?: number
  digits_assigned?: boolean
  auction_open?: boolean
  /** "silent" for sealed bids; anything else is live bidding. */
  auction_type?: string
  auction_closes_at?: string
  /** Squares can be resold once the digits are drawn. */
  secondary_market?: boolean
  payout_frequency?: number
  fee_preview?: FeePreview
}

export type Square = {
  square_v2_id: Id
  /** Missing until the square is sold. */
  owner_player_id?: Id | null
  purchase_price?: number
  last_trade_price?: number
  /** Column and row on the grid. They identify the square until the digits are drawn. */
  loc_x?: number
  loc_y?: number
  /** The digits of the home and the away score, once drawn. */
  score_x?: number
  score_y?: number
}

export type SquaresBid = { squares_bid_v2_id: Id; square_v2_id: Id; amount: number }

/** An offer to sell a square ("ask", from its owner) or to buy one ("bid", from another player). */
export type SquaresOffer = {
  squares_offer_v2_id: Id
  square_v2_id: Id
  player_id: Id
  offer_type: 'ask' | 'bid'
  amount: number
}

export type SquaresPayoutRule = {
  squares_payout_rule_id: Id
  period: number
  label?: string
  /** Per cent of the pot. */
  payout_pct: number
}

export type SquaresPeriodScore = {
  period: number
  home_score?: number
  away_score?: number
  score_x?: number
  score_y?: number
  /** The winning square at this score. */
  square_v2_id?: Id
  owner_player_id?: Id | null
  /** "active" while the period runs. */
  status?: string
  live?: boolean
}

export type SquaresResult = {
  squares_result_v2_id: Id
  period: number
  label?: string
  home_score?: number
  away_score?: number
  score_x?: number
  score_y?: number
  square_v2_id?: Id
  /** Missing if nobody owned the square. */
  winner_player_id?: Id | null
  payout?: number
}

export type SquaresTeam = {
  name?: string
  market_name?: string
  abbr?: string
  image?: { url?: string }
  primary_color?: string
}

export type BracketDetail = {
  bracket_rounds?: BracketRound[]
  round_events?: RoundEvent[]
  scoring_rules?: BracketScoringRule[]
  standings?: BracketStanding[]
  /** How many entries picked each side. */
  pick_distribution?: { round_event_id: Id; pick_side_id: Id; pick_count: number }[]
  my_entries?: BracketEntry[]
  /** Picks, keyed by entry id. */
  my_picks?: Record<string, BracketPick[]>
  eliminated_side_ids?: Id[]
  picks_open?: boolean
  picks_lock_at?: string
  max_entries_per_player?: number
  fee_preview?: FeePreview
}

export type BracketRound = { bracket_round_id: Id; round_number: number; round_name?: string }

/**
 * A game in a bracket round. Each side is either known, or the winner of the game whose id is the
 * placeholder.
 */
export type RoundEvent = {
  round_event_id: Id
  bracket_round_id: Id
  /** Always higher than the numbers of the two games whose winners meet here. */
  event_number: number
  event_name?: string
  home_side_id?: Id | null
  away_side_id?: Id | null
  home_side_name?: string
  away_side_name?: string
  home_seed?: number
  away_seed?: number
  home_placeholder?: Id | null
  away_placeholder?: Id | null
  winning_side_id?: Id | null
  no_pick?: boolean
}

export type BracketScoringRule = {
  round_number: number
  win_points?: number
  underdog_bonus?: boolean
  underdog_multiplier?: number
}

export type BracketStanding = {
  entry_id: Id
  entry_name?: string
  place?: number
  points?: number
  possible_points?: number
  champion_side_id?: Id | null
  winnings?: number
}

export type BracketEntry = {
  entry_id: Id
  entry_detail?: { entry_name?: string; possible_points?: number }
  score?: number
  place?: number
  winnings?: number
}

export type BracketPick = {
  round_event_id: Id
  pick_side_id: Id
  /** "closed" once the game is scored. */
  status?: string
  /** "win", "void" or anything else for a miss. */
  result_ind?: string
  points?: number
  /** The player picked the underdog, and it won. */
  underdog?: boolean
}

export type CalcuttaDetail = {
  items?: CalcuttaItem[]
  min_bid?: number
  bid_increment?: number
  /** "in_progress" during the auction, empty after it, anything else before it. */
  auction_status?: string
}

export type CalcuttaItem = {
  calcutta_auction_item_id: Id
  item_name?: string
  seed?: number
  /** "active" while players can bid on it, "sold", "eliminated", or another value before its turn. */
  status?: string
  current_bid?: number
  winning_bid_amount?: number
  winning_player_id?: Id | null
}

export type FlashDetail = {
  outcomes?: FlashOutcome[]
  my_entries?: { flash_market_outcome_id: Id; stake: number; payout?: number }[]
  pool_total?: number
  min_stake?: number
  max_stake?: number
  minimum_pool?: number
  is_open?: boolean
  winning_outcome_id?: Id | null
  void_reason?: string | null
}

export type FlashOutcome = {
  flash_market_outcome_id: Id
  label: string
  stake_total?: number
  player_count?: number
  /** A fraction of the pool. */
  pool_share?: number
  winnings?: number
}

export type PollDetail = {
  questions?: PollQuestion[]
  my_responses?: PollResponse[]
  leaderboard?: { player_id: Id; units?: number; correct?: number; answered?: number }[]
  /** "feedback" is not scored; anything else is trivia. */
  campaign_type?: string
  speed_bonus_units?: number
  fee_preview?: FeePreview
}

export type PollQuestion = {
  poll_question_v2_id: Id
  prompt: string
  detail?: string
  /** "draft", "open", or anything else once closed. */
  status?: string
  /** "select" for a choice of `options`, anything else for typed input. */
  question_type?: string
  /** "number", or anything else for text. */
  input_type?: string
  options?: PollOption[]
  seconds_allowed?: number
  response_count?: number
  resolved_at?: string | null
}

export type PollOption = {
  poll_question_option_id: Id
  label: string
  /** "win" marks the right answer. */
  result_ind?: string
  response_count?: number
}

export type PollResponse = {
  poll_question_v2_id: Id
  /** The units that the player staked on the answer. */
  units?: number
  /** The answer came after the countdown. */
  timed_out?: boolean
  result_ind?: string
  units_returned?: number
}
