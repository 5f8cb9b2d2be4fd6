import { Announced } from '@quorvex/platform/Announced'
import { Button, type ButtonProps, Fieldset, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

type SubmitFormProps = Pick<ButtonProps, 'variant' | 'disabled'> & {
  /** All that is asked for. */
  children: ReactNode
  /** Why it can't be sent, or was refused. */
  error?: string
  action: string
  /** What the button says instead of showing a spinner. */
  busyAction?: string
  loading: boolean
  onSubmit: () => void
  /** The form's own way out. */
  leave?: { label: string; onPress: () => void }
  footnote?: string
}

/** A form on a page of the wallet. While it is being sent it takes no changes, and can be left. */
export function SubmitForm({
  children,
  error,
  action,
  busyAction,
  loading,
  onSubmit,
  leave,
  footnote,
  ...button
}: SubmitFormProps) {
  return (
    <VStack gap="lg" paddingY="lg">
      <Fieldset isSending={loading} gap="lg">
        {children}
      </Fieldset>
      {error && (
        <Announced urgent>
          <Text color="negative">{error}</Text>
        </Announced>
      )}
      <VStack gap="sm">
        <Button
          {...button}
          title={(loading && busyAction) || action}
          fullWidth
          loading={loading && !busyAction}
          disabled={loading || button.disabled}
          onPress={onSubmit}
        />
        {leave && <Button title={leave.label} variant="ghost" fullWidth onPress={leave.onPress} />}
      </VStack>
      {footnote && (
        <Text variant="caption" color="textSecondary" align="center">
          {footnote}
        </Text>
      )}
    </VStack>
  )
}
