/*
 * Asks for a new wallet PIN twice and sends it once both entries agree. The entries and the error
 * message live in local state: typing clears the message, and submitting either sets one or starts
 * the write. A successful write calls `onDone` and leaves the next step to the caller. A failed
 * one puts its message at the second field.
 */
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { Card, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { useWalletSettings } from '@quorvex/wallet/core'
import { useRef, useState } from 'react'
import type { TextInput } from 'react-native'
import { MIN_PIN_LENGTH, PinField } from '../PinField'
import { StepHeading } from '../StepHeading'
import { SubmitForm } from '../SubmitForm'
import { ViewPage } from '../ViewPage'

type PinStepProps = { onDone: () => void; onBack?: () => void }

export function PinStep({ onDone, onBack }: PinStepProps) {
  const { setPin, refreshSettings } = useWalletSettings()
  const [chosen, setChosen] = useState('')
  const [repeated, setRepeated] = useState('')
  const [error, setError] = useState<string>()
  // Lets the "next" key of the first field move the focus to the second one.
  const second = useRef<TextInput>(null)
  const pinWrite = useWrite({
    mutationFn: (pin: string) => setPin(pin),
    itemOf: () => 'pin',
    shownIn: 'at your wallet',
    // The PIN may have been set despite the error. With the new settings, the next step opens.
    onError: refreshSettings,
    // Don't keep the PIN in the mutation cache after the form has closed.
    gcTime: 0,
    meta: { silent: 'here', errorTitle: 'We could not set your PIN' },
  })

  // Runs from the form's submit and from the "done" key of the second field. That key calls it
  // directly, whatever the form's `disabled` says, so the length is checked again here. `repeated`
  // needs no length check of its own, since it must equal `chosen` to get past the second test.
  const save = () => {
    setError(undefined)
    if (chosen.length < MIN_PIN_LENGTH) {
      setError(`Use at least ${MIN_PIN_LENGTH} digits.`)
    } else if (chosen !== repeated) {
      setError('Those did not match. Try again.')
      // Empties the second field alone, so the first entry is kept. It uses the plain setter,
      // because `clearingError` would remove the message that was just set.
      setRepeated('')
    } else {
      pinWrite.mutate(chosen, {
        onSuccess: onDone,
        onError: failure =>
          setError(errorMessage(failure, 'We could not set your PIN. Try again.')),
      })
    }
  }

  // Wraps a setter so that a change in either field removes the message. A mismatch concerns both
  // entries, although the message appears at the second field.
  const clearingError = (set: (pin: string) => void) => (pin: string) => {
    set(pin)
    setError(undefined)
  }
  return (
    <ViewPage>
      <SubmitForm
        action="Set my PIN"
        loading={pinWrite.isPending}
        disabled={chosen.length < MIN_PIN_LENGTH || repeated.length < MIN_PIN_LENGTH}
        onSubmit={save}
        secondaryAction={onBack && { label: 'Back', onPress: onBack }}
      >
        <StepHeading
          title="Secure your wallet"
          text="Your PIN is asked for before money moves out."
        />
        <Card tone="sunken">
          <HStack align="flex-start">
            <Icon name="triangle-alert" size={20} color="warning" />
            <VStack gap="xs" flex={1}>
              <Text variant="bodyMedium">This PIN cannot be reset.</Text>
              <Text variant="caption" color="textSecondary">
                Pick something you will remember, and do not reuse a PIN from anywhere else.
              </Text>
            </VStack>
          </HStack>
        </Card>
        <PinField
          isNew
          label="Choose a PIN"
          value={chosen}
          onChangeText={clearingError(setChosen)}
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => second.current?.focus()}
        />
        <PinField
          isNew
          ref={second}
          label="Enter it again"
          value={repeated}
          error={error}
          onChangeText={clearingError(setRepeated)}
          returnKeyType="done"
          onSubmitEditing={save}
        />
      </SubmitForm>
    </ViewPage>
  )
}
