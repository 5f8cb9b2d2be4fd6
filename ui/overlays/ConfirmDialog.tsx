/*
 * Asks a question in a compact sheet, with both answers in its footer. It keeps no state: the
 * owner controls `visible`, and the buttons only call back. Closing the sheet in another way
 * counts as cancelling, because `onClose` is `onCancel` too.
 */
import { Button } from '../controls/Button'
import { HStack } from '../layout/Box'
import { Text } from '../text/Text'
import { Sheet } from './Sheet'

type ConfirmDialogProps = {
  visible: boolean
  title: string
  message?: string
  confirmLabel?: string
  cancelLabel?: string
  destructive?: boolean
  /**
   * Only reaches the confirm button: the other ways out still call `onCancel`.
   */
  loading?: boolean
  /**
   * Doesn't hide the dialog, which stays until the owner sets `visible` to false.
   */
  onConfirm: () => void
  onCancel: () => void
}

/** The buttons share the dialog's width, and the one with the longer title gets more of it. */
const BUTTON_STYLE = { flexGrow: 1, flexShrink: 1 } as const

export function ConfirmDialog({
  visible,
  title,
  message,
  confirmLabel = 'Confirm',
  cancelLabel = 'Cancel',
  destructive = false,
  loading = false,
  onConfirm,
  onCancel,
}: ConfirmDialogProps) {
  return (
    <Sheet
      isQuestion
      visible={visible}
      onClose={onCancel}
      title={title}
      size="compact"
      footer={
        <HStack gap="sm">
          <Button title={cancelLabel} variant="secondary" onPress={onCancel} style={BUTTON_STYLE} />
          <Button
            title={confirmLabel}
            variant={destructive ? 'destructive' : 'primary'}
            loading={loading}
            onPress={onConfirm}
            style={BUTTON_STYLE}
          />
        </HStack>
      }
    >
      {message ? <Text color="textSecondary">{message}</Text> : null}
    </Sheet>
  )
}
