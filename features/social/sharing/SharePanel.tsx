/*
 * Shows the text to share in a sheet with a button that copies it. The shared store decides
 * whether the sheet is visible: content there opens it, and closing the sheet or copying the text
 * clears the content.
 */
import { copyText } from '@quorvex/platform/clipboard'
import { Box, Button, Sheet, Text, toast, VStack } from '@quorvex/ui'
import { useSharePanel } from './useShare'

/** The app's own share sheet, for devices without one. Rendered once, outside the screens that open it. */
export function SharePanel() {
  const content = useSharePanel(state => state.content)
  const close = () => useSharePanel.setState({ content: undefined })
  return (
    <Sheet visible={content !== undefined} onClose={close} title="Share" size="compact">
      {content && <Message text={content.message} onCopied={close} />}
    </Sheet>
  )
}

function Message({ text, onCopied }: { text: string; onCopied: () => void }) {
  const copy = async () => {
    try {
      await copyText(text)
      toast.success('Copied')
      onCopied()
    } catch {
      // The sheet stays open after a failure, so that the selectable text is still there to copy
      // by hand.
      toast.error('Couldn’t copy that. Select the text and copy it yourself.')
    }
  }
  return (
    <VStack gap="md">
      <Box padding="md" radius="md" background="surfaceMuted">
        <Text selectable>{text}</Text>
      </Box>
      <Button title="Copy" variant="save" fullWidth onPress={() => void copy()} />
    </VStack>
  )
}
