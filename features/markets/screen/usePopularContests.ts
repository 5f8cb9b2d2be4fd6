import { usePopularBoard } from '@quorvex/features/trading'
import { useContestRealtime } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { applyContestSearch } from '../schedule/teamFilters'
import { popularItems } from './boardSections'

const SHOWN = 10

/** The most traded contests of all leagues, with live prices while they are `shown`. */
export function usePopularContests(shown: boolean, query: string) {
  const { ready } = useApi()
  const { contests, events, isLoading, isError, error, refetch } = usePopularBoard(SHOWN)
  useContestRealtime(
    shown
      ? contests.map(({ contest_id, contest_type }) => ({
          contest_id: String(contest_id),
          contest_type,
        }))
      : [],
  )
  const isEmpty = contests.length === 0
  return {
    contests,
    pending: false,
    sections: [{ items: popularItems(contests, applyContestSearch(events, query)) }],
    isLoading: !ready || isLoading,
    // A refresh that failed takes nothing off the screen.
    error: isError && isEmpty ? error : null,
    refetch,
  }
}
