/*
 * Reads the feed in pages and saves new posts, both under keys from `socialKeys`.
 */
import { createPost, listFeed } from '@quorvex/api'
import { useAccountPages } from '@quorvex/frame/player'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import { socialKeys } from '../socialKeys'

export type FeedScope = 'following' | 'discover'

export function useFeed(scope: FeedScope) {
  return useAccountPages({
    queryKey: socialKeys.feed(scope),
    // The scope is in the key as well as in the request, so the two feeds don't share cached
    // pages.
    fetchPage: cursor => listFeed(scope, { cursor }),
    staleTime: 20_000,
    meta: { silent: true },
  })
}

export function useCreatePost() {
  return useWrite({
    mutationFn: (post: { body: string }) => createPost(post),
    mutationKey: useWriteKey(socialKeys.feeds),
    meta: { changes: 'post', errorTitle: 'Could not post that' },
  })
}
