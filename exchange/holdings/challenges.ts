import type { H2HChallenge, Id, MarketType, OrderContextHash, PortfolioEntry } from '@quorvex/api'
import { usePortfolioV2 } from '@quorvex/exchange/books'
import { hasPassed, useNow } from '@quorvex/frame/dates'
import { gameKey, gameTitleFrom, useEventsForPortfolio } from './gameInfo'

/** A head-to-head as its card shows it. */
export type H2HChallengeRow = Pick<H2HChallenge, 'order_id' | 'direction' | 'status'> & {
  order_context_hash: OrderContextHash
  title?: string
  contestTitle: string
  opponentName: string
  opponentId?: string
  amount: number
  price: number
  marketType?: MarketType
  expiresAt?: string
}

/** As it stands now: once its time has run out nobody can answer it, whatever was read before. */
export function challengeAt(challenge: H2HChallenge, now: number): H2HChallenge {
  const isOver = challenge.status === 'pending' && hasPassed(challenge.expire_datetime, now)
  return isOver ? { ...challenge, status: 'expired' } : challenge
}

/** Challenges that were read, as they stand now. */
export function useChallengesNow(challenges: H2HChallenge[] = []): H2HChallenge[] {
  const now = useNow(...challenges.map(({ expire_datetime }) => expire_datetime))
  return challenges.map(challenge => challengeAt(challenge, now))
}

export function useH2HChallenges(unit?: MarketType): H2HChallengeRow[] {
  const { data: book = {} } = usePortfolioV2(unit)
  const entries = Object.values(book).filter(({ h2h_challenges }) => h2h_challenges?.length)
  const events = useEventsForPortfolio(entries)
  const all = entries.flatMap(({ h2h_challenges = [] }) => h2h_challenges)
  const now = useNow(...all.map(({ expire_datetime }) => expire_datetime))
  return entries.flatMap(entry => {
    const contestTitle = gameTitleFrom(events.get(gameKey(entry) ?? ''), entry.event_id)
    const challenges = entry.h2h_challenges ?? []
    return challenges.map(challenge => rowOf(entry, challengeAt(challenge, now), contestTitle))
  })
}

function rowOf(
  { order_context_hash, title }: PortfolioEntry,
  challenge: H2HChallenge,
  contestTitle: string,
): H2HChallengeRow {
  const { order_id, direction, status, opponent, amount, price, market_type } = challenge
  return {
    order_id,
    direction,
    status,
    order_context_hash,
    title,
    contestTitle,
    opponentName: opponent?.username || 'Opponent',
    opponentId: textOf(opponent?.player_id),
    amount: Number(amount) || 0,
    price: Number(price) || 0,
    marketType: market_type,
    expiresAt: challenge.expire_datetime,
  }
}

function textOf(id: Id | undefined): string | undefined {
  return id === undefined ? undefined : String(id)
}
