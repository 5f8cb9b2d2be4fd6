import { isInputRefused } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { useWalletSettings } from '@quorvex/wallet/core'
import { useEffect, useEffectEvent, useRef } from 'react'
import { PinEntry } from './PinEntry'
import { PinPage } from './PinPage'

const WRONG_PIN = 'Invalid PIN'

type PinAuthProps = { onAuthenticated: () => void }

/** Asks for the PIN and unlocks the wallet. Renders nothing if the wallet is unlocked already. */
export function PinAuth({ onAuthenticated }: PinAuthProps) {
  const { isPinAuthenticated, authenticatePin } = useWalletSettings()
  const unlocking = useWrite({
    mutationFn: (pin: string) => authenticatePin(pin),
    // Don't keep the PIN in the mutation cache after the wallet has been unlocked.
    gcTime: 0,
    meta: { silent: true },
  })

  const { error } = unlocking
  const hasContinued = useRef(false)
  const continueOnce = () => {
    if (!hasContinued.current) onAuthenticated()
    hasContinued.current = true
  }
  const continueIfUnlocked = useEffectEvent(continueOnce)
  useEffect(() => {
    if (isPinAuthenticated) continueIfUnlocked()
  }, [isPinAuthenticated])
  if (isPinAuthenticated) return null

  return (
    <PinPage title="Enter Wallet PIN" text="Enter your PIN to access wallet features">
      <PinEntry
        submitLabel="Unlock"
        error={
          error ? errorMessage(error, isInputRefused(error) ? WRONG_PIN : undefined) : undefined
        }
        loading={unlocking.isPending}
        onComplete={pin => unlocking.mutate(pin, { onSuccess: continueOnce })}
      />
    </PinPage>
  )
}
