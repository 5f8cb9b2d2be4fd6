import { Sheet, spacing, useBreakpoint, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { useWindowDimensions } from 'react-native'
import type { ComposerProps } from './Composer'
import { type ChatTarget, useChat } from './chat'
import { useAddComment } from './queries'
import { ThreadComposer } from './ThreadComposer'
import { ThreadPanel } from './ThreadPanel'

const HEIGHT_SHARE = 0.88
const HIGHEST_DIALOG = 720

type ChatSheetProps = { target: ChatTarget; visible: boolean }

export function ChatSheet({ target, visible }: ChatSheetProps) {
  const { anchorType, anchorKey, title = 'Chat', placeholder = 'Write a message' } = target
  const comment = useAddComment(anchorType, anchorKey)
  const { close } = useChat()
  const { prefersDialog } = useBreakpoint()
  const window = useWindowDimensions()
  const height = Math.round(HEIGHT_SHARE * window.height)
  return (
    <Sheet
      visible={visible}
      onClose={close}
      title={title}
      size="tall"
      scrollable={false}
      // The list inside draws what fits, so it has to know how much that is.
      style={{ height: prefersDialog ? Math.min(height, HIGHEST_DIALOG) : height }}
    >
      <Talk
        target={target}
        placeholder={placeholder}
        isPosting={comment.isPending}
        onPost={(body, onError) => comment.mutate({ body }, { onError })}
      />
    </Sheet>
  )
}

function Talk({ target, ...composer }: ComposerProps & { target: ChatTarget }) {
  const { anchorType, anchorKey } = target
  const [isWriting, setIsWriting] = useState(false)
  return (
    <VStack flex={1} gap="md" style={{ paddingTop: spacing.sm }}>
      <ThreadComposer {...composer} onWriting={setIsWriting} />
      <ThreadPanel anchorType={anchorType} anchorKey={anchorKey} isWriting={isWriting} />
    </VStack>
  )
}
