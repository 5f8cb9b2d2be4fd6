import { getSuggestions } from '@quorvex/api'
import { useAccountQuery } from './accountQuery'

/** Returns players worth following, and whether the player follows anybody yet. */
export function useSuggestions(limit = 10) {
  return useAccountQuery({
    queryKey: ['social', 'suggestions', limit],
    queryFn: () => getSuggestions(limit),
    staleTime: 120_000,
    meta: { silent: true },
  })
}
