import type { FlashApi, FlashDetail, FlashOutcome, Id } from '@quorvex/api'
import { toCents } from '@quorvex/exchange/money'
import { BALANCE_KINDS, markedMoney } from '@quorvex/frame/balance'

const USUAL_STAKE = 5

/** Formats an amount in Zelto Coins, the only currency of flash markets. */
export function coins(amount: number): string {
  return markedMoney(amount, BALANCE_KINDS.zelto.mark)
}

/** The range of allowed stakes. If `most` is missing, there is no maximum. */
export type StakeBounds = { least: number; most?: number }

export function stakeBounds({ min_stake, max_stake }: FlashDetail): StakeBounds {
  return { least: min_stake ?? 1, most: max_stake || undefined }
}

export function firstStake({ least }: StakeBounds): string {
  return String(Math.max(least, USUAL_STAKE))
}

export function isWithin(stake: number, { least, most = Infinity }: StakeBounds): boolean {
  return stake >= least && stake <= most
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
    staked: toCents(own.reduce((sum, { stake }) => sum + stake, 0)),
    returned: toCents(own.reduce((sum, { payout = 0 }) => sum + payout, 0)),
  }
}

export type Quote = FlashApi.FlashQuotes & { stake: number }

/** The text mentions the current odds only if the player's stake would change them by more than this. */
const ODDS_MOVED = 0.05

/** Describes an outcome of an open market: what a stake would return, and who has backed it. */
export function describeOutcome(outcome: FlashOutcome, mine: number, quote?: Quote): string {
  const { flash_market_outcome_id: id, stake_total = 0 } = outcome
  const backed = mine > 0 && `you backed ${coins(mine)}`
  const share = `${percentOf(outcome.pool_share)}% of pool`
  const quoted = quoteFor(id, quote)
  if (!quote || !quoted) {
    return joined(stake_total > 0 ? share : "No pool yet — you'd have it to yourself", backed)
  }
  const { estimated_payout = 0, estimated_odds = 0, market_odds = 0 } = quoted
  const moved = toCents(market_odds - estimated_odds)
  return joined(
    `Z${quote.stake} returns ~${coins(estimated_payout)} (${estimated_odds.toFixed(2)}x)`,
    moved > ODDS_MOVED && `market ${market_odds.toFixed(2)}x before your stake`,
    share,
    backed,
  )
}

function quoteFor(outcomeId: Id, quote?: Quote): FlashApi.FlashQuote | undefined {
  return quote?.quotes?.find(({ flash_market_outcome_id: id }) => String(id) === String(outcomeId))
}

export function describeSettled(outcome: FlashOutcome): string {
  const { stake_total = 0, pool_share, player_count: backers, winnings } = outcome
  return joined(
    `${coins(stake_total)} backed`,
    `${percentOf(pool_share)}% of pool`,
    backers !== undefined && `${backers} backer${backers === 1 ? '' : 's'}`,
    Boolean(winnings) && `paid ${coins(winnings ?? 0)}`,
  )
}

/** Converts a fraction to a whole percentage. */
export function percentOf(fraction = 0): number {
  return Math.round(toCents(fraction * 100))
}

function joined(...parts: (string | false)[]): string {
  return parts.filter(Boolean).join(' · ')
}
