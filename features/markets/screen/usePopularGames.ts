import { POPULAR_BOARD, usePopularBoard } from '@quorvex/exchange/board'
import { applyGameSearch } from '@quorvex/exchange/schedule'
import { popularItems } from './boardSections'

/** Returns the most traded contests of all leagues. Loads nothing while a league is selected. */
export function usePopularGames(isShown: boolean, query: string) {
  const { contests, events, isLoading, isError, error, refetch } = usePopularBoard(
    isShown ? POPULAR_BOARD : undefined,
  )
  const items = popularItems(contests, applyGameSearch(events, query))
  return {
    sections: items.length > 0 ? [{ items }] : [],
    isLoading,
    missing: [],
    anchorKeys: contests.map(({ contest_type, contest_id }) => `${contest_type}:${contest_id}`),
    // After a failed refetch, keep showing the contests that have loaded before.
    error: isError && contests.length === 0 ? error : null,
    refetch,
  }
}
