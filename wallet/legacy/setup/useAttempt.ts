import { errorMessage } from '@quorvex/frame/queries'
import { useState } from 'react'

/** Runs what the walkthrough does for a step, and keeps the reason if it fails. */
export function useAttempt(fallback: string) {
  const [isBusy, setIsBusy] = useState(false)
  const [error, setError] = useState<string>()
  const attempt = async (action: () => Promise<void>) => {
    setIsBusy(true)
    setError(undefined)
    try {
      await action()
    } catch (failure) {
      setError(errorMessage(failure, fallback))
    }
    setIsBusy(false)
  }
  return { isBusy, error, attempt }
}
