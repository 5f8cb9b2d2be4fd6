import { POPULAR_BOARD, usePopularBoard } from '@quorvex/exchange/board'
import { applyGameSearch } from '@quorvex/exchange/schedule'
import { popularItems } from './boardSections'

/** The most traded contests of all leagues. Idle while a league is shown. */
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
    // A refresh that failed takes nothing off the screen.
    error: isError && contests.length === 0 ? error : null,
    refetch,
  }
}
