import { confirmWalletPin, isVerdict } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { Announced } from '@quorvex/platform/Announced'
import { Button, Fieldset, Text, VStack } from '@quorvex/ui'
import { useEffect, useRef, useState } from 'react'
import type { TextInput } from 'react-native'
import { PinField, SHORTEST_PIN } from '../PinField'

export const PIN_TITLE = 'Enter your wallet PIN'

type PinFormProps = {
  /** What the PIN is to allow, in the service's words. */
  action: string
  /** The same for the player; it ends the sentence that the title begins. */
  purpose: string
  onConfirmed: () => void
  onCancel: () => void
}

const WRONG = 'That PIN is not right.'
const UNCHECKED = 'We could not check your PIN. Try again.'

export function PinForm({ action, purpose, onConfirmed, onCancel }: PinFormProps) {
  const [pin, setPin] = useState('')
  const [error, setError] = useState<string>()
  const field = useRef<TextInput>(null)
  const confirmation = useWrite({
    mutationFn: (typed: string) => confirmWalletPin(typed, action),
    // Nothing remembers the PIN once the form has gone.
    gcTime: 0,
    // Before the field can be used again: its dots would pass for what the player has typed meanwhile.
    onSettled: () => setPin(''),
    meta: { silent: true },
  })

  const confirm = () => {
    if (pin.length < SHORTEST_PIN) return
    setError(undefined)
    // Cancelled meanwhile, nothing of this runs: the answer may no longer move any money.
    confirmation.mutate(pin, {
      onSuccess: onConfirmed,
      onError: failure => setError(errorMessage(failure, isVerdict(failure) ? WRONG : UNCHECKED)),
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
          disabled={pin.length < SHORTEST_PIN}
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
