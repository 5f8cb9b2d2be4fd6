import { boardQuery, POPULAR_BOARD } from '@quorvex/exchange/board'
import { useQueryClient } from '@tanstack/react-query'
import { useGlobalSearchParams, usePathname } from 'expo-router'
import { useEffect } from 'react'

/** Asks for the board that the app opens with while the code of its screen is still on its way. */
export function useFirstBoard() {
  const queryClient = useQueryClient()
  const path = usePathname()
  const { league_id } = useGlobalSearchParams()
  const opensBoard = (path === '/' || path === '/markets') && !league_id

  // biome-ignore lint/correctness/useExhaustiveDependencies: only for the first screen
  useEffect(() => {
    if (opensBoard) void queryClient.prefetchQuery(boardQuery(POPULAR_BOARD))
  }, [])
}
