import { useOnForeground } from '@quorvex/frame/queries'
import type { PushPermissionState } from '@quorvex/platform/push'
import { useEffect } from 'react'
import { create } from 'zustand'
import { getPermissionState, requestPermission, syncDevice } from './device'

/** One for all who ask: what the player tells one card, the others on the screen know too. */
const usePermission = create<{ state?: PushPermissionState }>(() => ({}))

/** Whether this device shows notifications, and the way to ask for it. */
export function usePushPermission() {
  const permission = usePermission(({ state }) => state)
  useEffect(() => void read(), [])
  // The player may come from the system's settings.
  useOnForeground(() => void read())
  return { permission, ask }
}

function read() {
  return getPermissionState().then(
    state => usePermission.setState({ state }),
    () => undefined,
  )
}

async function ask() {
  const state = await requestPermission()
  usePermission.setState({ state })
  // A device that could not be registered now is tried again on the next return.
  if (state === 'granted') await syncDevice().catch(() => undefined)
}
