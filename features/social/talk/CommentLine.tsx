/*
 * Draws a comment as an avatar, a name and a text side by side; the name takes at most 40% of the
 * width, and the text is cut to fit the rest.
 */
import type { ThreadComment } from '@quorvex/api'
import type { PlayerIdentity } from '@quorvex/frame/player'
import { Avatar, HStack, Text } from '@quorvex/ui'

/**
 * Used here as the avatar's size.
 */
export const LINE_HEIGHT = 20

type CommentLineProps = { comment: ThreadComment; author: PlayerIdentity }

/** A comment and its author in a single line. */
export function CommentLine({ comment: { body }, author }: CommentLineProps) {
  const { name, avatarUrl } = author
  return (
    <HStack gap="sm">
      <Avatar uri={avatarUrl} name={name} size={LINE_HEIGHT} />
      <Text variant="caption" bold numberOfLines={1} style={{ maxWidth: '40%' }}>
        {name}
      </Text>
      <Text variant="caption" color="textSecondary" numberOfLines={1} style={{ flex: 1 }}>
        {body}
      </Text>
    </HStack>
  )
}
