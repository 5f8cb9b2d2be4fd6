import type { AnchorType } from '@quorvex/api'
import { ShowMore } from '@quorvex/frame'
import { isAnonymous, usePlayerNames } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { Announced } from '@quorvex/platform/Announced'
import { Divider, HStack, Icon, LongList, spacing, Text } from '@quorvex/ui'
import type { FlashListRef } from '@shopify/flash-list'
import { useEffect, useRef, useState } from 'react'
import { Keyboard, Pressable, View, type ViewProps } from 'react-native'
import { CommentLine, LINE_HEIGHT } from './CommentLine'
import { CommentRow } from './CommentRow'
import { useOlderComments } from './queries'
import type { Comment, Thread } from './thread'

/** How far beyond the line a press still counts; it takes no room. */
const REACH = { paddingVertical: 8, marginVertical: -8 }

/** The list comes to rest not quite exactly where it was sent. */
const AT_TOP = 4

const LOWEST_ROW = 80

type CommentsProps = {
  /** Somebody has said something there. */
  thread: Thread
  anchorType: AnchorType
  anchorKey: string
  isWriting: boolean
}

/**
 * Only the comments near the screen are drawn. What others write arrives above, and moves nothing that a
 * finger may be about to press: a line over the list tells it. Whoever writes has the fingers elsewhere,
 * and sees all of it.
 */
export function Comments({ thread, anchorType, anchorKey, isWriting }: CommentsProps) {
  const { comments, count, next } = thread
  const older = useOlderComments(anchorType, anchorKey, next)
  const { playerId: myId = '' } = useApi()
  // The player's own name is there before they say something.
  const { byId, identity } = usePlayerNames([
    myId,
    ...comments.map(({ author_player_id }) => author_player_id),
  ])
  const list = useRef<FlashListRef<Comment>>(null)
  const [height, setHeight] = useState(0)
  const [newest] = comments
  const [lastSeen, setLastSeen] = useState(newest?.created_at)
  const arrived = comments.filter(({ created_at }) => isAfter(created_at, lastSeen)).length
  const isShort = (comments.length - arrived) * LOWEST_ROW < height
  const isOwn = String(newest?.author_player_id) === myId

  // Not to an offset: from far below the list would stop on the way, where it first learns the height of a row.
  const showNewest = () => void list.current?.scrollToIndex({ index: 0, animated: true })
  const awaited = isOwn || isWriting ? arrived : 0
  useEffect(() => {
    if (awaited) void list.current?.scrollToIndex({ index: 0, animated: true })
  }, [awaited])

  return (
    <View style={{ flex: 1 }} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
      <HStack paddingX="lg" gap="sm" style={{ height: LINE_HEIGHT }}>
        <Announced style={{ flex: 1 }}>
          {newest && arrived > 0 && !isOwn && (
            <Pressable role="button" onPress={showNewest} style={REACH}>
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
            mine={String(item.author_player_id) === myId}
            mayModerate={anchorType === 'post' && anchorKey === `player:${myId}`}
          />
        )}
        extraData={byId}
        CellRendererComponent={FullRow}
        ItemSeparatorComponent={Divider}
        ListFooterComponent={<ShowMore list={older} title="Show older" />}
        contentContainerStyle={{
          paddingHorizontal: spacing.lg,
          // A short list has to be long enough to keep its place.
          paddingBottom: arrived > 0 && isShort ? height : spacing.xl,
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

/** As wide as the list, which measures its width while the dialog around it still grows. */
function FullRow({ style, ...row }: ViewProps) {
  return <View {...row} style={[style, { width: '100%' }]} />
}

function isAfter(time: string, other = ''): boolean {
  return Date.parse(time) > Date.parse(other)
}
