import type { ChallengeList } from '@quorvex/api'
import { PORTFOLIO_KEY, type PortfolioBook, type PortfolioBooks } from '@quorvex/exchange/books'
import { challengesIn } from '@quorvex/exchange/holdings'
import { patchQuery } from '@quorvex/frame/freshness'
import type { QueryClient } from '@tanstack/react-query'

export const SENT_CHALLENGES_KEY = ['h2h', 'outbox'] as const

/**
 * Adds a new challenge to the cached list of sent challenges, before the refetch. Adds all pending challenges
 * from the portfolio: if the list hasn't loaded yet, the new one alone would look like the whole list.
 */
export function addSentChallenges(queryClient: QueryClient) {
  const add = (list: ChallengeList): ChallengeList => {
    // Read the portfolio in here: this also runs when a fetch in flight ends, and a challenge may have been
    // withdrawn by then.
    const books = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY) ?? {}
    const sent = Object.values<PortfolioBook>(books)
      .flatMap(challengesIn)
      .filter(({ direction, status }) => direction === 'sent' && status === 'pending')
    const listed = list.h2h_challenges ?? []
    const ids = new Set(listed.map(({ order_id }) => String(order_id)))
    const others = sent.filter(({ order_id }) => !ids.has(String(order_id)))
    return others.length > 0 ? { ...list, h2h_challenges: [...listed, ...others] } : list
  }
  patchQuery(queryClient, SENT_CHALLENGES_KEY, add, {})
}
