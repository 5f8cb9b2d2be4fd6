import type { AnchorType } from '@quorvex/api'
import { shortAge, useNow } from '@quorvex/frame/dates'
import { isAnonymous, type PlayerIdentity } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { Avatar, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { Pressable } from 'react-native'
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
  mine: boolean
  /** The thread is the viewer's own wall, so they may remove any comment. */
  mayModerate: boolean
}

/** Enlarges the area that can be pressed around small text, without changing the layout. */
const REACH = { padding: 8, margin: -8 }

export function CommentRow({
  comment,
  author,
  anchorType,
  anchorKey,
  mine,
  mayModerate,
}: CommentRowProps) {
  const { comment_id, author_player_id, body, created_at, isJustSaid } = comment
  const { close } = useChat()
  const remove = useDeleteComment(anchorType, anchorKey)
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
              style={{ ...REACH, flexShrink: 1 }}
            />
          )}
          <Text variant="caption" color="textSecondary">
            {shortAge(created_at, now)}
          </Text>
        </HStack>
        <Text selectable>{body}</Text>
        <HStack gap="lg">
          <Like comment={comment} anchorType={anchorType} anchorKey={anchorKey} />
          {(mine || mayModerate) && (
            <Pressable
              role="button"
              aria-label={mine ? 'Delete comment' : 'Remove from your wall'}
              disabled={isJustSaid}
              onPress={() => remove.mutate(comment_id)}
              style={REACH}
            >
              <Text variant="caption" color="textSecondary">
                {mine ? 'Delete' : 'Remove'}
              </Text>
            </Pressable>
          )}
        </HStack>
      </VStack>
    </HStack>
  )
}

type LikeProps = { comment: Comment; anchorType: AnchorType; anchorKey: string }

function Like({ comment, anchorType, anchorKey }: LikeProps) {
  const { comment_id, viewer_reacted = false, reaction_count = 0, isJustSaid } = comment
  const { authenticated } = useApi()
  const react = useReactToComment(anchorType, anchorKey)
  const color = viewer_reacted ? 'primary' : 'textSecondary'
  return (
    <Pressable
      role="button"
      aria-label={viewer_reacted ? 'Remove reaction' : 'Like'}
      disabled={!authenticated || isJustSaid}
      onPress={() => react.mutate({ commentId: comment_id, on: !viewer_reacted })}
      style={[REACH, { flexDirection: 'row', alignItems: 'center', gap: 4 }]}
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
