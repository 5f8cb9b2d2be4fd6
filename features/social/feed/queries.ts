import { createPost, type FeedPost, listFeed } from '@quorvex/api'
import { useAccountPages } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { useSendOnce, useWrite, type WriteKind } from '@quorvex/frame/writes'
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

const POST: WriteKind<{ body: string; playerId: string | undefined }, unknown> = {
  name: 'post',
  traces: async ({ body, playerId }) => {
    const { items = [] } = await listFeed()
    return items
      .filter(post => post.body === body && String(post.author_player_id) === playerId)
      .map(post => ({ name: idOf(post), at: Date.parse(post.created_at), answer: post }))
  },
  tracesIn: () => [],
  nothing: 'The connection broke, and it wasn’t posted.',
  unclear:
    'We couldn’t find out whether it was posted. Look here again before you post it once more.',
}

export function useCreatePost() {
  const queryClient = useQueryClient()
  const { playerId } = useApi()
  const sendOnce = useSendOnce()
  return useWrite({
    mutationFn: (post: { body: string }) => {
      const shown = queryClient
        .getQueriesData<InfiniteData<FeedPage>>({ queryKey: socialKeys.feeds })
        .flatMap(([, feed]) => feed?.pages.flatMap(({ items = [] }) => items.map(idOf)) ?? [])
      return sendOnce({
        kind: POST,
        trail: { ...post, playerId },
        known: shown,
        send: () => createPost(post),
      })
    },
    meta: { changes: 'post', errorTitle: 'Could not post that' },
  })
}
