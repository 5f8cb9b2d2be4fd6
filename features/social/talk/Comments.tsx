import type { AnchorType, ThreadComment } from '@quorvex/api'
import { ShowMore } from '@quorvex/frame'
import { isAnonymous, usePlayerNames } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { Divider, HStack, Icon, LongList, spacing, Text } from '@quorvex/ui'
import type { FlashListRef } from '@shopify/flash-list'
import { useEffect, useRef, useState } from 'react'
import { Keyboard, Pressable, View } from 'react-native'
import { CommentLine, LINE_HEIGHT } from './CommentLine'
import { CommentRow } from './CommentRow'
import type { useThread } from './queries'

/** How far beyond the line a press still counts; it takes no room. */
const REACH = { paddingVertical: 8, marginVertical: -8 }

/** The list comes to rest not quite exactly where it was sent. */
const AT_TOP = 4

type CommentsProps = {
  thread: ReturnType<typeof useThread>
  /** The newest first; there are some. */
  comments: ThreadComment[]
  anchorType: AnchorType
  anchorKey: string
  isWriting: boolean
}

/**
 * Only the comments near the screen are drawn. What others write arrives above, and moves nothing that a
 * finger may be about to press: a line over the list tells it. Whoever writes has the fingers elsewhere,
 * and sees all of it.
 */
export function Comments({ thread, comments, anchorType, anchorKey, isWriting }: CommentsProps) {
  const { playerId: myId = '' } = useApi()
  const { byId, identity } = usePlayerNames(
    comments.map(({ author_player_id }) => author_player_id),
  )
  const count = thread.data?.pages[0]?.thread?.comment_count ?? comments.length
  const list = useRef<FlashListRef<ThreadComment>>(null)
  const [height, setHeight] = useState(0)
  const [newest] = comments
  const [lastSeen, setLastSeen] = useState(newest?.created_at)
  const isNew = newest !== undefined && isAfter(newest.created_at, lastSeen)
  const isOwn = String(newest?.author_player_id) === myId

  const showNewest = () => list.current?.scrollToOffset({ offset: 0, animated: true })
  const awaited = isNew && (isOwn || isWriting) ? newest.comment_id : undefined
  useEffect(() => {
    if (awaited) void list.current?.scrollToOffset({ offset: 0, animated: true })
  }, [awaited])

  return (
    <View style={{ flex: 1 }} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
      <HStack paddingX="lg" gap="sm" style={{ height: LINE_HEIGHT }}>
        <View style={{ flex: 1 }} aria-live="polite">
          {isNew && !isOwn && (
            <Pressable role="button" onPress={showNewest} style={REACH}>
              <HStack gap="xs">
                <Icon name="chevron-up" size={16} color="primary" />
                <View style={{ flex: 1 }}>
                  <CommentLine comment={newest} author={identity(newest.author_player_id)} />
                </View>
              </HStack>
            </Pressable>
          )}
        </View>
        <Text variant="caption" color="textSecondary">
          {count}
        </Text>
      </HStack>
      <LongList
        ref={list}
        data={comments}
        keyExtractor={({ comment_id }) => String(comment_id)}
        renderItem={({ item }: { item: ThreadComment }) => (
          <CommentRow
            comment={item}
            author={
              isAnonymous(item.author_player_id)
                ? identity(item.author_player_id)
                : byId.get(String(item.author_player_id))
            }
            anchorType={anchorType}
            anchorKey={anchorKey}
            mine={String(item.author_player_id) === myId}
            mayModerate={anchorType === 'post' && anchorKey === `player:${myId}`}
          />
        )}
        extraData={byId}
        ItemSeparatorComponent={Divider}
        ListFooterComponent={<ShowMore list={thread} title="Show older" />}
        contentContainerStyle={{
          paddingHorizontal: spacing.lg,
          // A short list has to be long enough to keep its place.
          paddingBottom: isNew ? height : spacing.xl,
        }}
        onScroll={({ nativeEvent }) => {
          if (nativeEvent.contentOffset.y <= AT_TOP) setLastSeen(newest?.created_at)
        }}
        // Not `keyboardDismissMode`: in browsers any scrolling would take the cursor from the field.
        onScrollBeginDrag={Keyboard.dismiss}
        keyboardShouldPersistTaps="handled"
      />
    </View>
  )
}

function isAfter(time: string, other = ''): boolean {
  return Date.parse(time) > Date.parse(other)
}
