/*
 * Turns the head-to-head challenges stored in a portfolio book into flat rows for display.
 * `challengesIn` collects them across the book's entries, `rowOf` fills in defaults, and the hook
 * adds a title from the matching game.
 */
import type { H2HChallenge, Id, MarketType, OrderContextHash } from '@quorvex/api'
import { type PortfolioBook, usePortfolioView } from '@quorvex/exchange/books'
import { gameKey, gameTitleFrom, useEventsForPortfolio } from './gameInfo'

/** A head-to-head challenge with the player's own outcome, stake and price. */
export type H2HChallengeRow = Pick<H2HChallenge, 'order_id' | 'direction' | 'status'> & {
  order_context_hash: OrderContextHash
  title?: string
  contestTitle?: string
  opponentName: string
  opponentId?: string
  amount: number
  price: number
  marketType?: MarketType
  expiresAt?: string
}

/** Returns the challenges in one of the player's portfolio books, by default in that of the active balance. */
export function useH2HChallenges(marketType?: MarketType): H2HChallengeRow[] {
  // Until the book has loaded, the list is empty, so callers can't tell loading from having no
  // challenges.
  const challenges = usePortfolioView(challengesIn, marketType).data ?? []
  const games = useEventsForPortfolio(challenges)
  return challenges.map(challenge => {
    const game = games.get(gameKey(challenge) ?? '')
    return {
      ...rowOf(challenge),
      contestTitle: challenge.event_id ? gameTitleFrom(game, challenge.event_id) : undefined,
    }
  })
}

/**
 * The entry's fields are spread last and replace any of the same name on the challenge. Entries
 * without challenges add nothing.
 */
export function challengesIn(book: PortfolioBook): H2HChallenge[] {
  return Object.values(book).flatMap(
    ({ h2h_challenges = [], order_context_hash, title, event_id, event_type }) =>
      h2h_challenges.map(challenge => ({
        ...challenge,
        ...{ order_context_hash, title, event_id, event_type },
      })),
  )
}

/** Returns what a stake pays if it wins: $10 at 40¢ pay $25. */
export function payoutOf(amount: number, price: number): number {
  // `rowOf` sets a missing price to 0, which would otherwise make the payout infinite.
  return price > 0 ? amount / price : 0
}

function rowOf(challenge: H2HChallenge): H2HChallengeRow {
  const { order_id, order_context_hash, title, direction, status, opponent } = challenge
  return {
    order_id,
    order_context_hash,
    title,
    direction,
    status,
    opponentName: opponent?.username || 'Opponent',
    opponentId: toOptionalString(opponent?.player_id),
    amount: challenge.amount ?? 0,
    price: challenge.price ?? 0,
    marketType: challenge.market_type,
    expiresAt: challenge.expire_datetime,
  }
}

function toOptionalString(id: Id | undefined): string | undefined {
  // Without this check, a missing id would become the text "undefined".
  return id === undefined ? undefined : String(id)
}
