import { useEffect } from 'react'
import { useLocationStore } from './useLocationStore'

/** Why no real money may be spent or come in where the player is, if that is known. It never prompts. */
export function useUnlawful(): string | undefined {
  useEffect(() => {
    void useLocationStore.getState().resolveIfGranted()
  }, [])
  return useLocationStore(({ status, reason }) => (status === 'blocked' ? reason : undefined))
}
