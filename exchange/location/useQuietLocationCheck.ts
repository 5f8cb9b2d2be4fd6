import { useOnForeground, useOnReconnect } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useEffect } from 'react'
import { useLocationStore } from './useLocationStore'

/** Spares a player who shared the location before a question and a tap. It never prompts. */
export function useQuietLocationCheck() {
  const { authenticated } = useApi()
  const isUnknown = useLocationStore(({ status }) => status === 'unknown')
  useEffect(() => {
    if (authenticated && isUnknown) void useLocationStore.getState().resolveIfGranted()
  }, [authenticated, isUnknown])

  // What stood in the way may be gone: a lost connection, or a switch in the settings.
  const lookAgain = () => {
    const { status, resolveIfGranted } = useLocationStore.getState()
    if (authenticated && status === 'unavailable') void resolveIfGranted()
  }
  useOnForeground(lookAgain)
  useOnReconnect(lookAgain)
}
