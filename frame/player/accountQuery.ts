import { useApi } from '@quorvex/frame/session'
import { type UseQueryOptions, useQuery } from '@tanstack/react-query'

type AccountQueryOptions<Answer, View> = UseQueryOptions<Answer, Error, View> & {
  enabled?: boolean
}

/**
 * A read of the player's own data: it runs, and has data, only while someone is signed in. Signed
 * out it looks at an entry that nothing fills, so an answer that comes too late never shows.
 */
export function useAccountQuery<Answer, View = Answer>(options: AccountQueryOptions<Answer, View>) {
  const { authenticated } = useApi()
  return useQuery({
    ...options,
    queryKey: authenticated ? options.queryKey : ['signedOut', ...options.queryKey],
    enabled: authenticated && options.enabled !== false,
    // The last player's answer would stand in for the next one's.
    placeholderData: authenticated ? options.placeholderData : undefined,
  })
}
