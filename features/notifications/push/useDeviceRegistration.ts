import { finishUnregistration, syncDevice } from '@quorvex/frame/push'
import { useOnForeground, useOnReconnect } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useRef } from 'react'

/**
 * Registers the device for the player's push notifications as soon as these are allowed. After a sign-out
 * that the service didn't receive, ends the previous player's registration.
 */
export function useDeviceRegistration() {
  const { ready, authenticated } = useApi()
  const isRegistered = useRef(false)

  const register = async () => {
    if (!ready || isRegistered.current) return
    if (!authenticated) return finishUnregistration()
    // If it fails, it's tried again when the player returns to the app.
    const device = await syncDevice().catch(() => null)
    isRegistered.current = device !== null
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each sign-in and sign-out
  useEffect(() => {
    isRegistered.current = false
    void register()
  }, [ready, authenticated])
  // The player may have allowed notifications in the system's settings in the meantime.
  useOnForeground(() => void register())
  useOnReconnect(() => void register())
}
