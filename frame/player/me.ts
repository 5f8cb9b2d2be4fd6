/*
 * Defines the query for the signed-in player's record, fresh for 30 seconds, and unwraps `player`
 * from its response.
 */
import { getPlayerProfile } from '@quorvex/api'
import { useAccountQuery } from './accountQuery'

export const meQuery = {
  queryKey: ['auth', 'me'] as const,
  queryFn: getPlayerProfile,
  staleTime: 30_000,
}

/** Returns the signed-in player's own record. */
export function useMe() {
  return useAccountQuery({ ...meQuery, select: response => response.player })
}
