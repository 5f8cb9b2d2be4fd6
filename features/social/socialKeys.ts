import type { AnchorType, Id } from '@quorvex/api'

export const socialKeys = {
  thread: (type: AnchorType, key = '') => ['social', 'thread', type, key] as const,
  olderComments: (type: AnchorType, key: string) =>
    [...socialKeys.thread(type, key), 'older'] as const,
  /** The mutation key of the requests that post comments in a thread. */
  comments: (type: AnchorType, key: string) => [...socialKeys.thread(type, key), 'own'] as const,
  followList: (playerId: Id = '', which: FollowList) =>
    ['social', 'graph', String(playerId), which] as const,
  profile: (playerId: Id = '') => ['social', 'profile', String(playerId)] as const,
  network: (type: AnchorType, key = '') => ['social', 'network', type, key] as const,
  networkSummary: (type: AnchorType, keys: string[]) =>
    ['social', 'network-summary', type, sortAndJoin(keys)] as const,
  feeds: ['social', 'feed'] as const,
  feed: (scope: string) => [...socialKeys.feeds, scope] as const,
}

export type FollowList = 'followers' | 'following'

/** Sorts the keys, so that screens with the same ones in another order share a cache entry. */
function sortAndJoin(keys: string[]): string {
  return [...keys].sort((one, other) => (one < other ? -1 : 1)).join('|')
}
