import { finishRelease, syncDevice } from '@quorvex/frame/push'
import { useOnForeground, useOnReconnect } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useRef } from 'react'

/** Tells the service whose pushes come here: the player's, as soon as the device may show any, or nobody's. */
export function useDeviceRegistration() {
  const { ready, authenticated } = useApi()
  const isRegistered = useRef(false)

  const register = async () => {
    if (!ready || isRegistered.current) return
    if (!authenticated) return finishRelease()
    // Whatever failed is tried again on the next return.
    const device = await syncDevice().catch(() => null)
    isRegistered.current = device !== null
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each sign-in and sign-out
  useEffect(() => {
    isRegistered.current = false
    void register()
  }, [ready, authenticated])
  // The player may have allowed it in the system's settings.
  useOnForeground(() => void register())
  useOnReconnect(() => void register())
}
