import { Announced } from '@quorvex/platform/Announced'
import { Button, type ButtonProps, Fieldset, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

type SubmitFormProps = Pick<ButtonProps, 'variant' | 'disabled'> & {
  /** The form's fields. */
  children: ReactNode
  /** Why the input is invalid, or why the service refused it. */
  error?: string
  action: string
  /** The button's title while the form is being sent. Without it, the button shows a spinner. */
  busyAction?: string
  loading: boolean
  onSubmit: () => void
  /** A second button, which leaves the form. */
  secondaryAction?: { label: string; onPress: () => void }
  footnote?: string
}

/** A form on a wallet page. While it is being sent, its fields are disabled, but the player can leave it. */
export function SubmitForm({
  children,
  error,
  action,
  busyAction,
  loading,
  onSubmit,
  secondaryAction,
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
        {secondaryAction && (
          <Button
            title={secondaryAction.label}
            variant="ghost"
            fullWidth
            onPress={secondaryAction.onPress}
          />
        )}
      </VStack>
      {footnote && (
        <Text variant="caption" color="textSecondary" align="center">
          {footnote}
        </Text>
      )}
    </VStack>
  )
}
