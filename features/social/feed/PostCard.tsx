/*
 * Draws one post as a card with its author, age, text, attachments and counts. The author comes
 * separately from the post, because the list looks the names up for all its posts together, and
 * may still be undefined. Optional fields get defaults here, so a post with few of them still
 * renders.
 */
import type { FeedAttachment, FeedPost } from '@quorvex/api'
import { formatShortAge, useNow } from '@quorvex/frame/dates'
import type { PlayerIdentity } from '@quorvex/frame/player'
import { Avatar, Card, HStack, Icon, MoneyText, Text, VStack } from '@quorvex/ui'
import { View } from 'react-native'
import { PlayerName } from '../people/PlayerLink'

type PostCardProps = { post: FeedPost; author: PlayerIdentity | undefined }

export function PostCard({ post, author }: PostCardProps) {
  const { author_player_id, body, created_at, attachments = [] } = post
  // The counts are tested with `> 0` below because `0 && …` would give React a bare 0 to draw,
  // while `false` draws nothing.
  const { viewer_reacted, reaction_count = 0, comment_count = 0 } = post
  const name = author?.name ?? 'Someone'
  const now = useNow()
  const reactionColor = viewer_reacted ? 'primary' : 'textSecondary'
  return (
    <Card gap="md" style={{ flexGrow: 1 }}>
      <HStack gap="sm">
        <Avatar uri={author?.avatarUrl} name={name} size={28} />
        <View style={{ flex: 1 }}>
          <PlayerName playerId={author_player_id} name={name} />
        </View>
        <Text variant="caption" color="textSecondary">
          {formatShortAge(created_at, now)}
        </Text>
      </HStack>
      {body && <Text>{body}</Text>}
      {attachments.map((attachment, index) => (
        <Attachment key={index} attachment={attachment} />
      ))}
      <HStack gap="sm" style={{ marginTop: 'auto' }}>
        <Icon name="zap" size={16} color={reactionColor} />
        {reaction_count > 0 && (
          <Text variant="caption" color={reactionColor}>
            {reaction_count}
          </Text>
        )}
        {comment_count > 0 && (
          <Text variant="caption" color="textSecondary">{`${comment_count} comments`}</Text>
        )}
      </HStack>
    </Card>
  )
}

/**
 * A type that isn't listed is shown as it is: `order` becomes "Order", but `trade` would stay
 * "trade".
 */
const KINDS: Record<string, string> = { order: 'Order', position: 'Position' }

function Attachment({ attachment }: { attachment: FeedAttachment }) {
  // The title falls back with `||`, so an empty one also gives way to `ref_key` and then to the
  // dash. The amount is compared with undefined instead, so an amount of 0 is still shown.
  const { attachment_type, ref_key, payload = {} } = attachment
  return (
    <Card tone="sunken" padding="md">
      <HStack>
        <VStack flex={1} gap="none">
          <Text variant="caption" color="textSecondary">
            {KINDS[attachment_type] ?? attachment_type}
          </Text>
          <Text variant="bodyMedium">{payload.title || ref_key || '—'}</Text>
        </VStack>
        {payload.amount !== undefined && <MoneyText amount={payload.amount} />}
      </HStack>
    </Card>
  )
}
