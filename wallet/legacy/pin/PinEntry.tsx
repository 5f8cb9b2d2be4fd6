/*
 * Renders one masked PIN field with an optional label, error and submit button. The typed text
 * lives in local state; the parent hears of each change through onPinChange and gets the PIN
 * through onComplete. The parent can't set the text, so it has to remount the component to empty
 * the field.
 */
import { Announced } from '@quorvex/platform/Announced'
import { Button, Text, TextInput, useTheme, View } from '@quorvex/wallet/kit'
import { useEffect, useRef, useState } from 'react'
import type { TextInput as PlatformTextInput } from 'react-native'
import { isLongEnough } from './pinRule'

type PinEntryProps = {
  onComplete: (pin: string) => void
  error?: string
  /**
   * Also names the field for screen readers, with "PIN" in its place if it is missing.
   */
  label?: string
  autoFocus?: boolean
  loading?: boolean
  submitLabel?: string
  /** Without the button, only the keyboard's "done" key submits the PIN. */
  hideButton?: boolean
  onPinChange?: (pin: string) => void
}

/** Wait for the page's opening animation, which would close the keyboard again. */
const FOCUS_AFTER_MS = 100

export function PinEntry({
  onComplete,
  error,
  label,
  autoFocus = true,
  loading = false,
  submitLabel = 'Submit',
  hideButton = false,
  onPinChange,
}: PinEntryProps) {
  const { theme } = useTheme()
  const [pin, setPin] = useState('')
  const field = useRef<PlatformTextInput>(null)
  useEffect(() => {
    if (!autoFocus) return
    const timer = setTimeout(() => field.current?.focus(), FOCUS_AFTER_MS)
    // Cancels the pending focus if the component unmounts before the delay is over.
    return () => clearTimeout(timer)
  }, [autoFocus])

  const submit = () => {
    // The button's conditions are repeated here because the keyboard's "done" key calls submit
    // too, even while the button is disabled or hidden. Checking loading keeps a second submission
    // from starting during the first.
    if (isLongEnough(pin) && !loading) onComplete(pin)
  }
  return (
    <View gap="sm" style={{ width: '100%', maxWidth: 300, alignSelf: 'center' }}>
      {label && (
        <Text center medium>
          {label}
        </Text>
      )}
      <TextInput
        ref={field}
        aria-label={label ?? 'PIN'}
        size="lg"
        fullWidth
        value={pin}
        onChangeText={text => {
          // The text is kept as typed, neither trimmed nor limited to digits, so a space counts
          // towards the length.
          setPin(text)
          onPinChange?.(text)
        }}
        placeholder="Enter PIN"
        secureTextEntry
        autoComplete="off"
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="done"
        submitBehavior="submit"
        onSubmitEditing={submit}
        style={[
          { textAlign: 'center', letterSpacing: pin ? 8 : 0 },
          error !== undefined && { borderColor: theme.colors.status.error },
        ]}
      />
      {error && (
        <Announced urgent>
          <Text variant="caption" color="error" center>
            {error}
          </Text>
        </Announced>
      )}
      {!hideButton && (
        <Button fullWidth disabled={!isLongEnough(pin) || loading} onPress={submit}>
          {loading ? 'Verifying...' : submitLabel}
        </Button>
      )}
    </View>
  )
}
