import { APIOverrides, NotificationsV2Api } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { useGlobalSearchParams, usePathname } from 'expo-router'
import { useEffect, useRef, useState } from 'react'
import { AppState } from 'react-native'
import { subjectFor } from './presence'

/** What is only passed on the way is never reported. */
const SETTLE_MS = 2_000

/** Tells the service what the player is looking at, so that no push repeats it. */
export function usePresence() {
  const { authenticated } = useApi()
  const path = usePathname()
  const params = useGlobalSearchParams()
  const installId = useInstallId()
  const reported = useRef<string | null>(null)
  const pending = useRef<ReturnType<typeof setTimeout>>(undefined)

  const subject = subjectFor(path, params) ?? 'app:foreground'
  const place = JSON.stringify([path, params])
  // biome-ignore lint/correctness/useExhaustiveDependencies: after a return, any other page reports again
  useEffect(() => {
    if (!authenticated || !installId || subject === reported.current) return
    pending.current = setTimeout(() => {
      reported.current = subject
      void NotificationsV2Api.reportPresence(installId, subject)
    }, SETTLE_MS)
    return () => clearTimeout(pending.current)
  }, [authenticated, installId, subject, place])

  useEffect(() => {
    if (!authenticated || !installId) return
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'active') return
      // Else the report would arrive after the player has left, and keep pushes away.
      clearTimeout(pending.current)
      reported.current = null
      void NotificationsV2Api.reportPresence(installId, null)
    })
    return () => subscription.remove()
  }, [authenticated, installId])
}

function useInstallId() {
  const [installId, setInstallId] = useState<string>()
  useEffect(() => {
    // Without it, the service simply pushes everything.
    APIOverrides.getDistinctID().then(setInstallId, () => undefined)
  }, [])
  return installId
}
