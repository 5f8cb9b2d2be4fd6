import { createPost, listFeed } from '@quorvex/api'
import { useAccountPages } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/queries'
import { useQueryClient } from '@tanstack/react-query'
import { markStale, socialKeys } from '../socialKeys'

export type FeedScope = 'following' | 'discover'

export function useFeed(scope: FeedScope) {
  return useAccountPages({
    queryKey: socialKeys.feed(scope),
    readPage: cursor => listFeed(scope, { cursor }),
    staleTime: 20_000,
    meta: { silent: true },
  })
}

export function useCreatePost() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: createPost,
    // Also after a failure: a post whose answer was lost may stand there.
    onSettled: () => markStale(queryClient, [socialKeys.feeds]),
    meta: { errorTitle: 'Could not post that' },
  })
}
