import { usePopularBoard } from '@quorvex/features/trading'
import { useApi } from '@quorvex/frame/session'
import { applyContestSearch } from '../schedule/teamFilters'
import { popularItems } from './boardSections'

/** Ten contests. */
export const POPULAR_BOARD = { popular: 10 }

/** The most traded contests of all leagues. Idle while a league is shown. */
export function usePopularContests(isShown: boolean, query: string) {
  const { ready } = useApi()
  const { contests, events, isLoading, isError, error, refetch } = usePopularBoard(
    isShown ? POPULAR_BOARD : undefined,
  )
  const items = popularItems(contests, applyContestSearch(events, query))
  return {
    sections: items.length > 0 ? [{ items }] : [],
    isLoading: !ready || isLoading,
    // A refresh that failed takes nothing off the screen.
    error: isError && contests.length === 0 ? error : null,
    refetch,
  }
}
