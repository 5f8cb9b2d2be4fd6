import type { FlashApi, FlashDetail, FlashOutcome, Id } from '@quorvex/api'
import { roundToCents } from '@quorvex/exchange/money'
import { BALANCE_LABELS, formatMoneyWithMark } from '@quorvex/frame/balance'

const DEFAULT_STAKE = 5

/** Formats an amount in Zelto Coins, the only currency of flash markets. */
export function formatCoins(amount: number): string {
  return formatMoneyWithMark(amount, BALANCE_LABELS.zelto.mark)
}

/** The range of allowed stakes. If `max` is missing, there is no maximum. */
export type StakeBounds = { min: number; max?: number }

export function stakeBounds({ min_stake, max_stake }: FlashDetail): StakeBounds {
  return { min: min_stake ?? 1, max: max_stake || undefined }
}

export function suggestedStake({ min }: StakeBounds): string {
  return String(Math.max(min, DEFAULT_STAKE))
}

export function isWithin(stake: number, { min, max = Infinity }: StakeBounds): boolean {
  return stake >= min && stake <= max
}

export function isDecided({ winning_outcome_id, void_reason }: FlashDetail): boolean {
  return Boolean(winning_outcome_id ?? void_reason)
}

export type Position = { staked: number; returned: number }

/** Sums up the player's stakes and payouts on one outcome, or on all outcomes. */
export function positionOn({ my_entries = [] }: FlashDetail, outcomeId?: Id): Position {
  const own = my_entries.filter(
    ({ flash_market_outcome_id: id }) =>
      outcomeId === undefined || String(id) === String(outcomeId),
  )
  return {
    staked: roundToCents(own.reduce((sum, { stake }) => sum + stake, 0)),
    returned: roundToCents(own.reduce((sum, { payout = 0 }) => sum + payout, 0)),
  }
}

export type Quote = FlashApi.FlashQuotes & { stake: number }

/** The text mentions the current odds only if the player's stake would change them by more than this. */
const MIN_ODDS_CHANGE = 0.05

/** Describes an outcome of an open market: what a stake would return, and who has backed it. */
export function describeOutcome(outcome: FlashOutcome, mine: number, quote?: Quote): string {
  const { flash_market_outcome_id: id, stake_total = 0 } = outcome
  const backed = mine > 0 && `you backed ${formatCoins(mine)}`
  const share = `${toPercent(outcome.pool_share)}% of pool`
  const quoted = quoteFor(id, quote)
  if (!quote || !quoted) {
    return joinParts(stake_total > 0 ? share : "No pool yet — you'd have it to yourself", backed)
  }
  const { estimated_payout = 0, estimated_odds = 0, market_odds = 0 } = quoted
  const moved = roundToCents(market_odds - estimated_odds)
  return joinParts(
    `Z${quote.stake} returns ~${formatCoins(estimated_payout)} (${estimated_odds.toFixed(2)}x)`,
    moved > MIN_ODDS_CHANGE && `market ${market_odds.toFixed(2)}x before your stake`,
    share,
    backed,
  )
}

function quoteFor(outcomeId: Id, quote?: Quote): FlashApi.FlashQuote | undefined {
  return quote?.quotes?.find(({ flash_market_outcome_id: id }) => String(id) === String(outcomeId))
}

export function describeSettled(outcome: FlashOutcome): string {
  const { stake_total = 0, pool_share, player_count: backers, winnings } = outcome
  return joinParts(
    `${formatCoins(stake_total)} backed`,
    `${toPercent(pool_share)}% of pool`,
    backers !== undefined && `${backers} backer${backers === 1 ? '' : 's'}`,
    Boolean(winnings) && `paid ${formatCoins(winnings ?? 0)}`,
  )
}

/** Converts a fraction to a whole percentage. */
export function toPercent(fraction = 0): number {
  return Math.round(roundToCents(fraction * 100))
}

function joinParts(...parts: (string | false)[]): string {
  return parts.filter(Boolean).join(' · ')
}
