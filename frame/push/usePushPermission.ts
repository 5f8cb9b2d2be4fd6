import { useOnForeground } from '@quorvex/frame/queries'
import type { PushPermissionState } from '@quorvex/platform/push'
import { useEffect } from 'react'
import { create } from 'zustand'
import { getPermissionState, requestPermission, syncDevice } from './device'

/** Shared by all components, so that the player's answer in one of them also reaches the others. */
const usePermission = create<{ state?: PushPermissionState }>(() => ({}))

/** Returns the device's permission to show notifications, and a function that asks the player for it. */
export function usePushPermission() {
  const permission = usePermission(({ state }) => state)
  useEffect(() => void readPermission(), [])
  // The player may return from the system's settings, where this can be changed too.
  useOnForeground(() => void readPermission())
  return { permission, ask }
}

function readPermission() {
  return getPermissionState().then(
    state => usePermission.setState({ state }),
    () => undefined,
  )
}

async function ask() {
  const state = await requestPermission()
  usePermission.setState({ state })
  // If the registration fails, it is tried again when the player next returns to the app.
  if (state === 'granted') await syncDevice().catch(() => undefined)
}
