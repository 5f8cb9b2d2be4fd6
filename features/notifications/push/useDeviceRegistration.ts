import { syncDevice } from '@quorvex/frame/push'
import { useOnForeground } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useRef } from 'react'

/** Tells the service where the player's pushes go, as soon as the device may show any. */
export function useDeviceRegistration() {
  const { authenticated } = useApi()
  const isRegistered = useRef(false)

  const register = async () => {
    if (!authenticated || isRegistered.current) return
    // Whatever failed is tried again on the next return.
    const device = await syncDevice().catch(() => null)
    isRegistered.current = device !== null
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each sign-in
  useEffect(() => {
    isRegistered.current = false
    void register()
  }, [authenticated])
  // The player may have allowed it in the system's settings.
  useOnForeground(() => void register())
}
