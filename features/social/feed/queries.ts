import { createPost, type FeedPost, listFeed } from '@quorvex/api'
import { useAccountPages } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'
import { type InfiniteData, useQueryClient } from '@tanstack/react-query'
import { socialKeys } from '../socialKeys'

type FeedPage = Awaited<ReturnType<typeof listFeed>>

const idOf = ({ post_id }: FeedPost) => String(post_id)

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
  const { playerId } = useApi()
  return useWrite({
    mutationFn: (post: { body: string }) => {
      const shown = queryClient
        .getQueriesData<InfiniteData<FeedPage>>({ queryKey: socialKeys.feeds })
        .flatMap(([, feed]) => feed?.pages.flatMap(({ items = [] }) => items.map(idOf)) ?? [])
      return sendOrFind<unknown>(
        () => createPost(post),
        async () => {
          const { items = [] } = await listFeed()
          return items.find(
            each =>
              each.body === post.body &&
              String(each.author_player_id) === playerId &&
              !shown.includes(idOf(each)),
          )
        },
      )
    },
    meta: { changes: 'post', errorTitle: 'Could not post that' },
  })
}
