import type { ChallengeList } from '@quorvex/api'
import { PORTFOLIO_KEY, type PortfolioBook, type PortfolioBooks } from '@quorvex/exchange/books'
import { challengesIn } from '@quorvex/exchange/holdings'
import { bringIn } from '@quorvex/frame/freshness'
import type { QueryClient } from '@tanstack/react-query'

export const SENT_CHALLENGES_KEY = ['h2h', 'outbox'] as const

/**
 * Who has just challenged somebody finds it among those sent, whatever the next read does. All that wait come from
 * the books: in a list that hasn't been read, the new one alone would pass for all.
 */
export function listSent(queryClient: QueryClient) {
  const add = (list: ChallengeList): ChallengeList => {
    // As they are then: one that was withdrawn while the list was being read doesn't come back.
    const books = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY) ?? {}
    const sent = Object.values<PortfolioBook>(books)
      .flatMap(challengesIn)
      .filter(({ direction, status }) => direction === 'sent' && status === 'pending')
    const listed = list.h2h_challenges ?? []
    const ids = new Set(listed.map(({ order_id }) => String(order_id)))
    const others = sent.filter(({ order_id }) => !ids.has(String(order_id)))
    return others.length > 0 ? { ...list, h2h_challenges: [...listed, ...others] } : list
  }
  bringIn(queryClient, SENT_CHALLENGES_KEY, add, {})
}
