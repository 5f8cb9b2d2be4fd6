import { retryDelayMs } from '@quorvex/frame/freshness'
import { useOnForeground, useOnReconnect } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { focusManager } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { useLocationStore } from './useLocationStore'

/** Checks the location of players who already gave permission, without a prompt. Retries failed checks. */
export function useQuietLocationCheck() {
  const { authenticated } = useApi()
  const isUnknown = useLocationStore(({ status }) => status === 'unknown')
  useEffect(() => {
    if (authenticated && isUnknown) void useLocationStore.getState().resolveIfGranted()
  }, [authenticated, isUnknown])

  // The cause may be gone: the connection is back, or the player changed the device's settings.
  const recheck = () => {
    const { status, resolveIfGranted } = useLocationStore.getState()
    if (authenticated && status === 'unavailable') void resolveIfGranted()
  }
  useOnForeground(recheck)
  useOnReconnect(recheck)

  const unanswered = useLocationStore(state => state.temporaryFailures)
  const retry = useEffectEvent(() => focusManager.isFocused() && recheck())
  useEffect(() => {
    if (unanswered === 0) return
    const timer = setTimeout(retry, retryDelayMs(unanswered - 1))
    return () => clearTimeout(timer)
  }, [unanswered])
}
