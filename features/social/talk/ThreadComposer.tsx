import { navigateFromOverlay } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { Box, Button, Skeleton } from '@quorvex/ui'
import { router } from 'expo-router'
import { Composer, type ComposerProps } from './Composer'
import { useChat } from './chat'

/** Where players write in a chat, or the way there for a visitor. */
export function ThreadComposer(props: ComposerProps) {
  const { ready, authenticated } = useApi()
  const { close } = useChat()
  return (
    <Box paddingX="lg">
      {authenticated ? (
        <Composer {...props} />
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
