/*
 * Renders a card with a thread's title, the number of its comments and up to two comments from the
 * last day. It reads the thread through `useThread`, as `ThreadPanel` does, so both work from the
 * same cached query. Once the query is no longer pending, `Latest` picks the comments and looks up
 * the names of their authors. A press passes the thread and its texts to the chat context.
 */
import type { AnchorType } from '@quorvex/api'
import { usePlayerNames } from '@quorvex/frame/player'
import { Badge, Card, HStack, Icon, Skeleton, Text, VStack } from '@quorvex/ui'
import { View } from 'react-native'
import { CommentLine, LINE_HEIGHT } from './CommentLine'
import { useChat } from './chat'
import { latestComments } from './latestComments'
import { useThread } from './queries'

type ThreadPreviewProps = {
  anchorType: AnchorType
  anchorKey: string
  title?: string
  placeholder?: string
}

/** Shows the latest comments of a thread. A press opens the whole thread in the chat sheet. */
export function ThreadPreview({
  anchorType,
  anchorKey,
  title = 'Chat',
  placeholder,
}: ThreadPreviewProps) {
  const chat = useChat()
  const thread = useThread(anchorType, anchorKey)
  // Counts the comments that haven't been loaded too. Without data it's 0, which hides the badge.
  const count = thread.data?.count ?? 0
  const messages = `${count} ${count === 1 ? 'message' : 'messages'}`
  return (
    <Card
      role="button"
      testID="thread-preview"
      aria-label={`${title}, ${count > 0 ? messages : 'start the conversation'}`}
      padding="md"
      gap="sm"
      onPress={() => chat.open({ anchorType, anchorKey, title, placeholder })}
    >
      <HStack gap="sm">
        <Icon name="message-circle" color="textSecondary" />
        <Text variant="h3">{title}</Text>
        {count > 0 && <Badge label={String(count)} />}
        <View style={{ flex: 1 }} />
        <Icon name="chevron-right" size={16} color="textTertiary" />
      </HStack>
      <VStack gap="xs" style={{ minHeight: LINE_HEIGHT }}>
        {thread.isPending ? (
          <Skeleton.Text variant="caption" />
        ) : (
          <Latest thread={thread} messages={count > 0 ? messages : undefined} />
        )}
      </VStack>
    </Card>
  )
}

/**
 * `messages` is left out if the count is 0. That's how `Latest` tells an empty thread from a quiet
 * one.
 */
type LatestProps = { thread: ReturnType<typeof useThread>; messages?: string }

function Latest({ thread, messages }: LatestProps) {
  const latest = latestComments(thread.data?.comments ?? [])
  const { identity } = usePlayerNames(latest.map(({ author_player_id }) => author_player_id))
  // Also true after a failed first load, which is why the error is checked first. A thread with 12
  // comments, all older than a day, gets "12 messages · nothing in the last day".
  if (latest.length === 0) {
    return (
      <Text variant="caption" color="textSecondary">
        {thread.isLoadingError
          ? "Couldn't load the discussion"
          : messages
            ? `${messages} · nothing in the last day`
            : 'No messages yet — say something.'}
      </Text>
    )
  }
  return latest.map(comment => (
    <CommentLine
      key={comment.comment_id}
      comment={comment}
      author={identity(comment.author_player_id)}
    />
  ))
}
