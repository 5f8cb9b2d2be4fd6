/*
 * Takes a new PIN in two steps and calls onComplete when both entries agree. The value of first
 * decides the step: undefined shows the field for creating a PIN, a string shows the one for
 * confirming it. Moves between the steps go through goTo.
 */
import { Button } from '@quorvex/wallet/kit'
import { useState } from 'react'
import { PinEntry } from './PinEntry'
import { PinPage } from './PinPage'
import { isLongEnough } from './pinRule'

type PinSetupProps = {
  /** Called when the player has typed the same PIN twice. */
  onComplete: (pin: string) => void
  loading?: boolean
  error?: string
  hideButton?: boolean
  /** Tells whether the visible field contains a valid PIN. */
  onReadyChange?: (isReady: boolean) => void
}

export function PinSetup({
  onComplete,
  loading = false,
  error,
  hideButton,
  onReadyChange,
}: PinSetupProps) {
  const [first, setFirst] = useState<string>()
  const [mismatch, setMismatch] = useState<string>()

  // The next field starts empty, so the parent is told "not ready" until the player types again.
  // Leaving out the problem clears an earlier mismatch message.
  const goTo = (chosen: string | undefined, problem?: string) => {
    setFirst(chosen)
    setMismatch(problem)
    onReadyChange?.(false)
  }
  const field = {
    hideButton,
    onPinChange: (pin: string) => onReadyChange?.(isLongEnough(pin)),
  }
  if (first === undefined) {
    return (
      <PinPage title="Create PIN" text="Choose a PIN (3 or more characters) to secure your wallet">
        <PinEntry
          {...field}
          key="first"
          label="Enter PIN"
          submitLabel="Continue"
          error={mismatch ?? error}
          onComplete={pin => goTo(pin)}
        />
      </PinPage>
    )
  }
  // The keys "first" and "second" make React mount a new PinEntry for each step; otherwise the
  // typed PIN could carry over.
  return (
    <PinPage title="Confirm PIN" text="Re-enter your PIN to confirm">
      <PinEntry
        {...field}
        key="second"
        label="Confirm PIN"
        submitLabel="Set PIN"
        error={error}
        loading={loading}
        onComplete={pin => {
          // After "abc" and then "abd", both entries are dropped and the player starts over. After
          // a match this step stays open, so an error from the parent appears here.
          if (pin === first) onComplete(pin)
          else goTo(undefined, 'PINs do not match. Please try again.')
        }}
      />
      <Button
        variant="ghost"
        size="sm"
        disabled={loading}
        onPress={() => goTo(undefined)}
        style={{ alignSelf: 'center' }}
      >
        Back
      </Button>
    </PinPage>
  )
}
