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
  loading?: boolean
  onConfirm: () => void
  onCancel: () => void
}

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
      visible={visible}
      onClose={onCancel}
      title={title}
      size="compact"
      footer={
        <HStack gap="sm">
          <Button title={cancelLabel} variant="secondary" onPress={onCancel} style={{ flex: 1 }} />
          <Button
            title={confirmLabel}
            variant={destructive ? 'destructive' : 'primary'}
            loading={loading}
            onPress={onConfirm}
            style={{ flex: 1 }}
          />
        </HStack>
      }
    >
      {message ? <Text color="textSecondary">{message}</Text> : null}
    </Sheet>
  )
}
