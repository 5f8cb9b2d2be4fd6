import type { AnchorType } from '@quorvex/api'
import { ShowMore } from '@quorvex/frame'
import { isAnonymous, usePlayerNames } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { Announced } from '@quorvex/platform/Announced'
import { Divider, HStack, Icon, LongList, spacing, Text, usePressCover } from '@quorvex/ui'
import type { FlashListRef } from '@shopify/flash-list'
import { useEffect, useRef, useState } from 'react'
import { Keyboard, Pressable, View, type ViewProps } from 'react-native'
import { CommentLine, LINE_HEIGHT } from './CommentLine'
import { CommentRow } from './CommentRow'
import { useOlderComments } from './queries'
import type { Comment, Thread } from './thread'

/** Enlarges the area that can be pressed around the line, without changing the layout. */
const PRESS_MARGIN = { paddingVertical: 8, marginVertical: -8 }

/** Offsets up to this count as the top, because the list doesn't always stop at exactly 0. */
const TOP_TOLERANCE_PX = 4

const MIN_ROW_HEIGHT = 80

type CommentsProps = {
  /** Has at least one comment. */
  thread: Thread
  anchorType: AnchorType
  anchorKey: string
  isWriting: boolean
}

/**
 * Only the comments near the screen are rendered. New comments by others appear above the visible ones
 * without moving them, so that a press can't hit the wrong one, and a line above the list announces them.
 * While the player is writing, the list scrolls to new comments instead.
 */
export function Comments({ thread, anchorType, anchorKey, isWriting }: CommentsProps) {
  const { comments, count, next } = thread
  const older = useOlderComments(anchorType, anchorKey, next)
  const { playerId: myId = '' } = useApi()
  // Includes the player's own name, so that it's loaded before they post a comment.
  const { byId, identity } = usePlayerNames([
    myId,
    ...comments.map(({ author_player_id }) => author_player_id),
  ])
  const list = useRef<FlashListRef<Comment>>(null)
  const [height, setHeight] = useState(0)
  const [newest] = comments
  const [lastSeen, setLastSeen] = useState(newest?.created_at)
  const arrived = comments.filter(({ created_at }) => isAfter(created_at, lastSeen)).length
  const isShort = (comments.length - arrived) * MIN_ROW_HEIGHT < height
  const isOwn = String(newest?.author_player_id) === myId
  // A deleted comment moves the others, and so does a new one until the list has scrolled to keep them in place.
  const { pressCover } = usePressCover(String(comments.length))

  // Not to an offset: the list would stop early, as it doesn't know the height of rows it hasn't rendered.
  const showNewest = () => void list.current?.scrollToIndex({ index: 0, animated: true })
  const newToShow = isOwn || isWriting ? arrived : 0
  useEffect(() => {
    if (newToShow) void list.current?.scrollToIndex({ index: 0, animated: true })
  }, [newToShow])

  return (
    <View style={{ flex: 1 }} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
      <HStack paddingX="lg" gap="sm" style={{ height: LINE_HEIGHT }}>
        <Announced style={{ flex: 1 }}>
          {newest && arrived > 0 && !isOwn && (
            <Pressable role="button" onPress={showNewest} style={PRESS_MARGIN}>
              <HStack gap="xs">
                <Icon name="chevron-up" size={16} color="primary" />
                <View style={{ flex: 1 }}>
                  <CommentLine comment={newest} author={identity(newest.author_player_id)} />
                </View>
              </HStack>
            </Pressable>
          )}
        </Announced>
        <Text variant="caption" color="textSecondary">
          {count}
        </Text>
      </HStack>
      <LongList
        ref={list}
        data={comments}
        keyExtractor={({ comment_id }) => String(comment_id)}
        renderItem={({ item }: { item: Comment }) => (
          <CommentRow
            comment={item}
            author={
              isAnonymous(item.author_player_id)
                ? identity(item.author_player_id)
                : byId.get(String(item.author_player_id))
            }
            anchorType={anchorType}
            anchorKey={anchorKey}
            isOwn={String(item.author_player_id) === myId}
            mayModerate={anchorType === 'post' && anchorKey === `player:${myId}`}
            pressCover={pressCover}
          />
        )}
        extraData={byId}
        CellRendererComponent={FullRow}
        ItemSeparatorComponent={Divider}
        ListFooterComponent={<ShowMore list={older} title="Show older" />}
        contentContainerStyle={{
          paddingHorizontal: spacing.lg,
          // The list can only keep its scroll position if the content is taller than the list.
          paddingBottom: arrived > 0 && isShort ? height : spacing.xl,
        }}
        onScroll={({ nativeEvent }) => {
          if (nativeEvent.contentOffset.y <= TOP_TOLERANCE_PX) setLastSeen(newest?.created_at)
        }}
        // Not `keyboardDismissMode`: in browsers, any scrolling would take the focus from the text field.
        onScrollBeginDrag={Keyboard.dismiss}
        keyboardShouldPersistTaps="handled"
      />
    </View>
  )
}

/** Sets the full width, because the list measures its own too early, while its dialog is still growing. */
function FullRow({ style, ...row }: ViewProps) {
  return <View {...row} style={[style, { width: '100%' }]} />
}

function isAfter(time: string, other = ''): boolean {
  return Date.parse(time) > Date.parse(other)
}
