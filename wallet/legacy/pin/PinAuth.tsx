import { errorMessage } from '@quorvex/frame/queries'
import { useWalletSettings } from '@quorvex/wallet/core'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { PinEntry } from './PinEntry'
import { PinPage } from './PinPage'

type PinAuthProps = { onAuthenticated: () => void }

/** Unlocks the wallet. Shows nothing while it is unlocked still. */
export function PinAuth({ onAuthenticated }: PinAuthProps) {
  const { isPinAuthenticated, authenticatePin } = useWalletSettings()
  const [loading, setLoading] = useState(false)
  const [error, setError] = useState<string>()

  const hasGoneOn = useRef(false)
  const goOn = () => {
    if (!hasGoneOn.current) onAuthenticated()
    hasGoneOn.current = true
  }
  const skip = useEffectEvent(goOn)
  useEffect(() => {
    if (isPinAuthenticated) skip()
  }, [isPinAuthenticated])
  if (isPinAuthenticated) return null

  const unlock = async (pin: string) => {
    setError(undefined)
    setLoading(true)
    try {
      await authenticatePin(pin)
      goOn()
    } catch (failure) {
      setError(errorMessage(failure, 'Invalid PIN'))
    }
    setLoading(false)
  }
  return (
    <PinPage title="Enter Wallet PIN" text="Enter your PIN to access wallet features">
      <PinEntry
        submitLabel="Unlock"
        error={error}
        loading={loading}
        onComplete={pin => void unlock(pin)}
      />
    </PinPage>
  )
}
