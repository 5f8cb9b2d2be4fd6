import { confirmWalletPin } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { Button, Text, VStack } from '@quorvex/ui'
import { useEffect, useRef, useState } from 'react'
import type { TextInput } from 'react-native'
import { PinField, SHORTEST_PIN } from '../PinField'

export const PIN_TITLE = 'Enter your wallet PIN'

export type PinFormProps = {
  /** What the PIN is to allow, in the service's words. */
  action: string
  /** The same for the player; it ends the sentence that the title begins. */
  purpose: string
  onConfirmed: () => void
  onCancel: () => void
  anyCharacters?: boolean
}

export function PinForm({
  action,
  purpose,
  onConfirmed,
  onCancel,
  anyCharacters = false,
}: PinFormProps) {
  const shortest = anyCharacters ? 1 : SHORTEST_PIN
  const [pin, setPin] = useState('')
  const [isBusy, setIsBusy] = useState(false)
  const [error, setError] = useState<string>()
  const field = useRef<TextInput>(null)
  const isGone = useRef(false)
  useEffect(() => {
    isGone.current = false
    return () => {
      isGone.current = true
    }
  }, [])

  const confirm = async () => {
    if (isBusy || pin.length < shortest) return
    setError(undefined)
    setIsBusy(true)
    const problem = await confirmWalletPin(pin, action).then(
      () => undefined,
      (failure: unknown) => errorMessage(failure, 'That PIN is not right.'),
    )
    // Cancelled meanwhile: the answer may no longer move any money.
    if (isGone.current) return
    setPin('')
    setIsBusy(false)
    if (problem === undefined) {
      onConfirmed()
    } else {
      setError(problem)
      field.current?.focus()
    }
  }

  return (
    <VStack gap="lg">
      <Text color="textSecondary">{purpose}</Text>
      <PinField
        ref={field}
        label="PIN"
        anyCharacters={anyCharacters}
        autoFocus
        value={pin}
        error={error}
        onChangeText={typed => {
          setPin(typed)
          setError(undefined)
        }}
        returnKeyType="done"
        submitBehavior="submit"
        onSubmitEditing={() => void confirm()}
      />
      <VStack gap="sm">
        <Button
          title="Confirm"
          fullWidth
          disabled={pin.length < shortest}
          loading={isBusy}
          onPress={() => void confirm()}
        />
        <Button title="Cancel" variant="ghost" fullWidth onPress={onCancel} />
      </VStack>
      <Text variant="caption" color="textSecondary">
        Your PIN can't be reset in the app. If you've forgotten it, contact support.
      </Text>
    </VStack>
  )
}
