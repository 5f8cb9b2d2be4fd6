/*
 * Offers a way to write in one thread, depending on the session: the composer for a signed-in
 * player, a skeleton while the session isn't ready, and otherwise a button to sign in.
 */
import type { AnchorType } from '@quorvex/api'
import { navigateFromOverlay } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { Box, Button, Skeleton } from '@quorvex/ui'
import { router } from 'expo-router'
import { socialKeys } from '../socialKeys'
import { Composer } from './Composer'
import { useChat } from './chat'
import { useAddComment } from './queries'

type ThreadComposerProps = {
  anchorType: AnchorType
  anchorKey: string
  placeholder: string
  onWriting: (isWriting: boolean) => void
}

/** The text field of a chat. Visitors get a button to sign in instead. */
export function ThreadComposer({ anchorType, anchorKey, ...composer }: ThreadComposerProps) {
  const { ready, authenticated } = useApi()
  const { close } = useChat()
  // `Composer` gets its `writeKey` from the same `socialKeys.comments` key as this mutation,
  // because the draft finds its pending post by that key. With another key, the field wouldn't
  // know that its text is being sent.
  const comment = useAddComment(anchorType, anchorKey)
  return (
    <Box paddingX="lg">
      {authenticated ? (
        <Composer
          {...composer}
          writeKey={socialKeys.comments(anchorType, anchorKey)}
          onPost={(body, after) => comment.mutate({ body }, after)}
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
