/*
 * Shows one comment of a thread with its author, age and text, above a like button and, where
 * allowed, a button that deletes the comment. Both buttons write through mutation hooks that are
 * bound to the thread by its anchor type and key, and the row keeps no copy of the comment in its
 * own state. Both are disabled while the comment is marked as just posted. The author's name gets
 * the function that closes the chat, for when the player leaves through it.
 */
import type { AnchorType } from '@quorvex/api'
import { formatShortAge, useNow } from '@quorvex/frame/dates'
import { isAnonymous, type PlayerIdentity } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { Avatar, HStack, Icon, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { Pressable, View } from 'react-native'
import { PlayerName } from '../people/PlayerLink'
import { useChat } from './chat'
import { useDeleteComment, useReactToComment } from './queries'
import type { Comment } from './thread'

type CommentRowProps = {
  comment: Comment
  /** Undefined while the name is unknown. */
  author: PlayerIdentity | undefined
  anchorType: AnchorType
  anchorKey: string
  /**
   * Takes precedence over `mayModerate` in the wording: players see “Delete” on their own
   * comments, even on their own wall, and “Remove” on those of others.
   */
  isOwn: boolean
  /** The thread is the viewer's own wall, so they may remove any comment. */
  mayModerate: boolean
  /** Covers “Delete”, which doesn't ask, for a moment after the comments have moved. */
  pressCover: ReactNode
}

/** Enlarges the area that can be pressed around small text, without changing the layout. */
const PRESS_MARGIN = { padding: 8, margin: -8 }

/**
 * An anonymous author's name is plain text, without a link to a player. Around the delete button,
 * the negative margin sits on a wrapper and only the padding on the button itself. The wrapper
 * thus has the size of the whole pressable area, and `pressCover`, rendered after the button, can
 * cover all of it.
 */
export function CommentRow({
  comment,
  author,
  anchorType,
  anchorKey,
  isOwn,
  mayModerate,
  pressCover,
}: CommentRowProps) {
  const { comment_id, author_player_id, body, created_at, isJustPosted } = comment
  const { close } = useChat()
  const remove = useDeleteComment(anchorType, anchorKey)
  // An unknown author appears as “Someone”, so the comment needn't wait for the name to load.
  const name = author?.name ?? 'Someone'
  const now = useNow()

  return (
    <HStack gap="md" align="flex-start" paddingY="md">
      <Avatar uri={author?.avatarUrl} name={name} size={28} />
      <VStack flex={1} gap="xs">
        <HStack gap="sm">
          {isAnonymous(author_player_id) ? (
            <Text variant="bodyMedium" numberOfLines={1}>
              {name}
            </Text>
          ) : (
            <PlayerName
              playerId={author_player_id}
              name={name}
              onLeave={close}
              style={{ ...PRESS_MARGIN, flexShrink: 1 }}
            />
          )}
          <Text variant="caption" color="textSecondary">
            {formatShortAge(created_at, now)}
          </Text>
        </HStack>
        <Text selectable>{body}</Text>
        <HStack gap="lg">
          <Like comment={comment} anchorType={anchorType} anchorKey={anchorKey} />
          {(isOwn || mayModerate) && (
            <View style={{ margin: PRESS_MARGIN.margin }}>
              <Pressable
                role="button"
                aria-label={isOwn ? 'Delete comment' : 'Remove from your wall'}
                disabled={isJustPosted}
                onPress={() => remove.mutate(comment_id)}
                style={{ padding: PRESS_MARGIN.padding }}
              >
                <Text variant="caption" color="textSecondary">
                  {isOwn ? 'Delete' : 'Remove'}
                </Text>
              </Pressable>
              {pressCover}
            </View>
          )}
        </HStack>
      </VStack>
    </HStack>
  )
}

type LikeProps = { comment: Comment; anchorType: AnchorType; anchorKey: string }

/**
 * A press sends the wanted state instead of a request to toggle: if the viewer has already
 * reacted, it sends `isLiked: false`. Viewers who aren't signed in still see the icon and the
 * count, but can't press.
 */
function Like({ comment, anchorType, anchorKey }: LikeProps) {
  // Missing fields count as no reaction and a count of 0, and a count of 0 isn't shown.
  const { comment_id, viewer_reacted = false, reaction_count = 0, isJustPosted } = comment
  const { authenticated } = useApi()
  const react = useReactToComment(anchorType, anchorKey)
  const color = viewer_reacted ? 'primary' : 'textSecondary'
  return (
    <Pressable
      role="button"
      aria-label={viewer_reacted ? 'Remove reaction' : 'Like'}
      disabled={!authenticated || isJustPosted}
      onPress={() => react.mutate({ commentId: comment_id, isLiked: !viewer_reacted })}
      style={[PRESS_MARGIN, { flexDirection: 'row', alignItems: 'center', gap: 4 }]}
    >
      <Icon name="zap" size={16} color={color} />
      {reaction_count > 0 && (
        <Text variant="numSm" color={color}>
          {reaction_count}
        </Text>
      )}
    </Pressable>
  )
}
