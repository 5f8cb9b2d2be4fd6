/*
 * Shows one thread in a tall sheet, with the composer above the messages. The composer reports
 * whether the player is writing, and the content component keeps this and passes it to the panel.
 * Closing goes through the chat context, because the sheet doesn't hold its own visibility.
 */
import { Sheet, spacing, useBreakpoint, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { useWindowDimensions } from 'react-native'
import { type ChatTarget, useChat } from './chat'
import { ThreadComposer } from './ThreadComposer'
import { ThreadPanel } from './ThreadPanel'

/**
 * In a window 1000 high, the sheet gets 880, which `MAX_DIALOG_HEIGHT` cuts to 720 if it's shown
 * as a dialog.
 */
const HEIGHT_SHARE = 0.88
const MAX_DIALOG_HEIGHT = 720

type ChatSheetProps = { target: ChatTarget; visible: boolean }

export function ChatSheet({ target, visible }: ChatSheetProps) {
  const { title = 'Chat' } = target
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
      // The virtualised list inside needs a fixed height to know which rows to render.
      style={{ height: prefersDialog ? Math.min(height, MAX_DIALOG_HEIGHT) : height }}
    >
      <ChatContent {...target} />
    </Sheet>
  )
}

function ChatContent({ anchorType, anchorKey, placeholder = 'Write a message' }: ChatTarget) {
  const thread = { anchorType, anchorKey }
  const [isWriting, setIsWriting] = useState(false)
  return (
    <VStack flex={1} gap="md" style={{ paddingTop: spacing.sm }}>
      <ThreadComposer {...thread} placeholder={placeholder} onWriting={setIsWriting} />
      <ThreadPanel {...thread} isWriting={isWriting} />
    </VStack>
  )
}
