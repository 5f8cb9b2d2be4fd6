import { createPost, listFeed } from '@quorvex/api'
import { useViewerKey } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { useInfiniteQuery, useMutation, useQueryClient } from '@tanstack/react-query'
import { PAGED_QUERY_OPTIONS } from '../paging'
import { markStale, socialKeys } from '../socialKeys'

export type FeedScope = 'following' | 'discover'

export function useFeed(scope: FeedScope) {
  const { authenticated } = useApi()
  return useInfiniteQuery({
    ...PAGED_QUERY_OPTIONS,
    queryKey: useViewerKey(socialKeys.feed(scope)),
    queryFn: ({ pageParam: cursor }) => listFeed(scope, { cursor }),
    enabled: authenticated,
    staleTime: 20_000,
  })
}

export function useCreatePost() {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: createPost,
    onSuccess: () => markStale(queryClient, [socialKeys.feeds]),
    meta: { errorTitle: 'Could not post that' },
  })
}
