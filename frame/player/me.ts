import { getPlayerProfile } from '@quorvex/api'
import { useAccountQuery } from './accountQuery'

export const meQueryKey = ['auth', 'me'] as const

/** Who is signed in. */
export function useMe() {
  return useAccountQuery({
    queryKey: meQueryKey,
    queryFn: getPlayerProfile,
    select: answer => answer.player,
    staleTime: 30_000,
  })
}
