import type { AnchorType, ThreadComment } from '@quorvex/api'
import { usePlayerNames } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { Box, Divider, EmptyState, Skeleton, spacing, Text } from '@quorvex/ui'
import { FlashList, type FlashListRef } from '@shopify/flash-list'
import { useEffect, useRef } from 'react'
import { Keyboard, View } from 'react-native'
import { CommentRow } from './CommentRow'
import { useThread } from './queries'
import { ShowOlder } from './ShowOlder'

type ThreadPanelProps = { anchorType: AnchorType; anchorKey: string }

/** All that was said, the newest first. Only the comments near the screen are drawn. */
export function ThreadPanel({ anchorType, anchorKey }: ThreadPanelProps) {
  const thread = useThread(anchorType, anchorKey)
  const pages = thread.data?.pages ?? []
  const comments = pages.flatMap(({ items }) => items ?? [])
  const count = pages[0]?.thread?.comment_count ?? 0
  const names = usePlayerNames(comments.map(({ author_player_id }) => author_player_id))
  const { playerId: myId = '' } = useApi()
  const isOwnWall = anchorType === 'post' && anchorKey === `player:${myId}`

  // What others write keeps its place above; the player's own words come into sight.
  const list = useRef<FlashListRef<ThreadComment>>(null)
  const newest = comments[0]
  const ownNewest = String(newest?.author_player_id) === myId ? newest?.comment_id : undefined
  useEffect(() => {
    if (ownNewest) void list.current?.scrollToOffset({ offset: 0, animated: true })
  }, [ownNewest])

  if (thread.isLoadingError) {
    return (
      <EmptyState
        title="Couldn't load the discussion"
        description="Something went wrong on our end."
        onRetry={thread.refetch}
      />
    )
  }
  if (thread.isPending) {
    return (
      <Box paddingX="lg">
        <Skeleton.List count={2} height={54} />
      </Box>
    )
  }
  if (comments.length === 0) {
    return (
      <EmptyState
        icon="users"
        title="Nothing here yet"
        description="Be the first to say something."
      />
    )
  }
  return (
    <View style={{ flex: 1 }}>
      <FlashList
        ref={list}
        data={comments}
        keyExtractor={({ comment_id }) => String(comment_id)}
        renderItem={({ item }: { item: ThreadComment }) => (
          <CommentRow
            comment={item}
            author={names.byId.get(String(item.author_player_id))}
            anchorType={anchorType}
            anchorKey={anchorKey}
            mine={String(item.author_player_id) === myId}
            mayModerate={isOwnWall}
          />
        )}
        extraData={names.byId}
        ItemSeparatorComponent={Divider}
        ListHeaderComponent={
          <Text variant="caption" color="textSecondary" align="right">
            {count}
          </Text>
        }
        ListFooterComponent={<ShowOlder list={thread} />}
        contentContainerStyle={{ paddingHorizontal: spacing.lg, paddingBottom: spacing.xl }}
        // Not `keyboardDismissMode`: in browsers any scrolling would take the cursor from the field.
        onScrollBeginDrag={Keyboard.dismiss}
        keyboardShouldPersistTaps="handled"
      />
    </View>
  )
}
