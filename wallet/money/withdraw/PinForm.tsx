import { confirmWalletPin, isInputRefused } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { Announced } from '@quorvex/platform/Announced'
import { Button, Fieldset, Text, VStack } from '@quorvex/ui'
import { useEffect, useRef, useState } from 'react'
import type { TextInput } from 'react-native'
import { MIN_PIN_LENGTH, PinField } from '../PinField'

export const PIN_TITLE = 'Enter your wallet PIN'

type PinFormProps = {
  /** The service's name for what the PIN confirms. */
  action: string
  /** Completes the sheet's title "Enter your wallet PIN", for example with "to send $50.00 to your bank". */
  purpose: string
  onConfirmed: () => void
  onCancel: () => void
}

const WRONG_PIN = 'That PIN is not right.'
const CHECK_FAILED = 'We could not check your PIN. Try again.'

export function PinForm({ action, purpose, onConfirmed, onCancel }: PinFormProps) {
  const [pin, setPin] = useState('')
  const [error, setError] = useState<string>()
  const field = useRef<TextInput>(null)
  const confirmation = useWrite({
    mutationFn: (typed: string) => confirmWalletPin(typed, action),
    // Don't keep the PIN in the mutation cache after the form has closed.
    gcTime: 0,
    // Clear the PIN before the field is enabled again. Its dots would look like newly typed ones.
    onSettled: () => setPin(''),
    meta: { silent: true },
  })

  const confirm = () => {
    if (pin.length < MIN_PIN_LENGTH) return
    setError(undefined)
    // These callbacks don't run once the form has closed. If the player cancels, no withdrawal starts.
    confirmation.mutate(pin, {
      onSuccess: onConfirmed,
      onError: failure =>
        setError(errorMessage(failure, isInputRefused(failure) ? WRONG_PIN : CHECK_FAILED)),
    })
  }
  const canTypeAgain = error !== undefined && !confirmation.isPending
  useEffect(() => {
    if (canTypeAgain) field.current?.focus()
  }, [canTypeAgain])

  return (
    <VStack gap="lg">
      <Announced>
        <Text color="textSecondary">{purpose}</Text>
      </Announced>
      <Fieldset isSending={confirmation.isPending}>
        <PinField
          ref={field}
          label="PIN"
          autoFocus
          value={pin}
          error={error}
          onChangeText={typed => {
            setPin(typed)
            setError(undefined)
          }}
          returnKeyType="done"
          submitBehavior="submit"
          onSubmitEditing={confirm}
        />
      </Fieldset>
      <VStack gap="sm">
        <Button
          title="Confirm"
          fullWidth
          disabled={pin.length < MIN_PIN_LENGTH}
          loading={confirmation.isPending}
          onPress={confirm}
        />
        <Button title="Cancel" variant="ghost" fullWidth onPress={onCancel} />
      </VStack>
      <Text variant="caption" color="textSecondary">
        Your PIN can't be reset in the app. If you've forgotten it, contact support.
      </Text>
    </VStack>
  )
}
