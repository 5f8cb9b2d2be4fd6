import type { AnchorType, Id } from '@quorvex/api'
import { TRACK_RECORDS_KEY } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'

/** Prefixes reach every entry that begins with them. */
export const socialKeys = {
  all: ['social'] as const,
  threads: ['social', 'thread'] as const,
  thread: (type: AnchorType, key = '') => [...socialKeys.threads, type, key] as const,
  allCounts: ['social', 'counts'] as const,
  counts: (type: AnchorType, keys: string[]) =>
    [...socialKeys.allCounts, type, inOneOrder(keys)] as const,
  followList: (playerId: Id = '', which: FollowList) =>
    ['social', 'graph', String(playerId), which] as const,
  profile: (playerId: Id = '') => [...TRACK_RECORDS_KEY, String(playerId)] as const,
  networks: ['social', 'network'] as const,
  network: (type: AnchorType, key = '') => [...socialKeys.networks, type, key] as const,
  networkSummaries: ['social', 'network-summary'] as const,
  networkSummary: (type: AnchorType, keys: string[]) =>
    [...socialKeys.networkSummaries, type, inOneOrder(keys)] as const,
  suggestions: ['social', 'suggestions'] as const,
  feeds: ['social', 'feed'] as const,
  feed: (scope: string) => [...socialKeys.feeds, scope] as const,
}

export type FollowList = 'followers' | 'following'

/** Screens that ask for the same anchors share one entry. */
function inOneOrder(keys: string[]): string {
  return keys.toSorted((one, other) => (one < other ? -1 : 1)).join('|')
}

export function markStale(queryClient: QueryClient, queryKeys: (readonly unknown[])[]) {
  for (const queryKey of queryKeys) void queryClient.invalidateQueries({ queryKey })
}
