import type { AnchorType } from '@quorvex/api'
import { navigateFromOverlay } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { Box, Button, Skeleton } from '@quorvex/ui'
import { router } from 'expo-router'
import { Composer } from './Composer'
import { useChat } from './chat'
import { useAddComment } from './queries'

type ThreadComposerProps = {
  anchorType: AnchorType
  anchorKey: string
  placeholder: string
  /** Hears when the player comes to the field, and leaves it. */
  onWriting: (isWriting: boolean) => void
}

export function ThreadComposer({
  anchorType,
  anchorKey,
  placeholder,
  onWriting,
}: ThreadComposerProps) {
  const { ready, authenticated } = useApi()
  const { close } = useChat()
  const comment = useAddComment(anchorType, anchorKey)
  return (
    <Box paddingX="lg">
      {authenticated ? (
        <Composer
          placeholder={placeholder}
          isPosting={comment.isPending}
          onWriting={onWriting}
          onPost={(body, onSuccess) => comment.mutate({ body }, { onSuccess })}
        />
      ) : !ready ? (
        <Skeleton.Box height={44} />
      ) : (
        <Button
          title="Sign in to comment"
          variant="secondary"
          fullWidth
          onPress={() => navigateFromOverlay(close, () => router.push('/(auth)/sign-in'))}
        />
      )}
    </Box>
  )
}
