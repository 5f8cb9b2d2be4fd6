import type { H2HChallenge, Id, MarketType, OrderContextHash } from '@quorvex/api'
import { type PortfolioBook, useBookView } from '@quorvex/exchange/books'
import { hasPassed, useNow } from '@quorvex/frame/dates'
import { gameKey, gameTitleFrom, useEventsForPortfolio } from './gameInfo'

/** A head-to-head as the app shows it: the player's own outcome, stake and price. */
export type H2HChallengeRow = Pick<H2HChallenge, 'order_id' | 'direction' | 'status'> & {
  order_context_hash: OrderContextHash
  title?: string
  contestTitle?: string
  opponentName: string
  opponentId?: string
  amount: number
  price: number
  /** What both have put up, which the winner gets. */
  payout: number
  marketType?: MarketType
  expiresAt?: string
}

/** As it stands now: once its time has run out nobody can answer it, whatever was read before. */
export function challengeAt(challenge: H2HChallenge, now: number): H2HChallenge {
  const isOver = challenge.status === 'pending' && hasPassed(challenge.expire_datetime, now)
  return isOver ? { ...challenge, status: 'expired' } : challenge
}

/** Challenges that were read, as they stand now. */
export function useChallengeRows(challenges: H2HChallenge[] = []): H2HChallengeRow[] {
  const games = useEventsForPortfolio(challenges)
  const now = useNow(challenges.map(({ expire_datetime }) => expire_datetime))
  return challenges.map(challenge => {
    const game = games.get(gameKey(challenge) ?? '')
    return {
      ...rowOf(challengeAt(challenge, now)),
      contestTitle: challenge.event_id ? gameTitleFrom(game, challenge.event_id) : undefined,
    }
  })
}

/** The challenges in one of the player's books, or in that of the active balance. */
export function useH2HChallenges(unit?: MarketType): H2HChallengeRow[] {
  return useChallengeRows(useBookView(challengesIn, unit).data)
}

function challengesIn(book: PortfolioBook): H2HChallenge[] {
  return Object.values(book).flatMap(
    ({ h2h_challenges = [], order_context_hash, title, event_id, event_type }) =>
      h2h_challenges.map(challenge => ({
        ...{ title, event_id, event_type },
        ...challenge,
        order_context_hash,
      })),
  )
}

/** $10 at 40¢ bring in $25. */
export function payoutOf({ amount, price, potential_winnings }: Partial<H2HChallenge>): number {
  return Number(potential_winnings) || (Number(price) > 0 ? Number(amount) / Number(price) : 0)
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
    opponentId: textOf(opponent?.player_id),
    amount: Number(challenge.amount) || 0,
    price: Number(challenge.price) || 0,
    payout: payoutOf(challenge),
    marketType: challenge.market_type,
    expiresAt: challenge.expire_datetime,
  }
}

function textOf(id: Id | undefined): string | undefined {
  return id === undefined ? undefined : String(id)
}
