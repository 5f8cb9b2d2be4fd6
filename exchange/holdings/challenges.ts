import type { H2HChallenge, Id, MarketType, OrderContextHash, PortfolioEntry } from '@quorvex/api'
import { usePortfolioV2 } from '@quorvex/exchange/books'
import { contestKey, contestTitleFrom, useEventsForPortfolio } from './contestInfo'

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

export function useH2HChallenges(unit?: MarketType): H2HChallengeRow[] {
  const { data: book = {} } = usePortfolioV2(unit)
  const entries = Object.values(book).filter(({ h2h_challenges }) => h2h_challenges?.length)
  const events = useEventsForPortfolio(entries)
  return entries.flatMap(entry => {
    const contestTitle = contestTitleFrom(events.get(contestKey(entry) ?? ''), entry.event_id)
    return entry.h2h_challenges?.map(challenge => rowOf(entry, challenge, contestTitle)) ?? []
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
