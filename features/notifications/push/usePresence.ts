import { APIOverrides, NotificationsV2Api } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { useGlobalSearchParams, usePathname } from 'expo-router'
import { useEffect, useRef, useState } from 'react'
import { AppState } from 'react-native'
import { subjectFor } from './presence'

/** A page is reported only if the player stays on it for this long. */
const SETTLE_MS = 2_000

/** Tells the service what the player is looking at, so that it doesn't send push notifications about it. */
export function usePresence() {
  const { authenticated } = useApi()
  const path = usePathname()
  const params = useGlobalSearchParams()
  const installId = useInstallId()
  const reported = useRef<string | null>(null)
  const pending = useRef<ReturnType<typeof setTimeout>>(undefined)

  const subject = subjectFor(path, params) ?? 'app:foreground'
  const pageKey = JSON.stringify([path, params])
  // biome-ignore lint/correctness/useExhaustiveDependencies: pageKey repeats the check on each page, as a return to the app clears `reported`
  useEffect(() => {
    if (!authenticated || !installId || subject === reported.current) return
    pending.current = setTimeout(() => {
      reported.current = subject
      void NotificationsV2Api.reportPresence(installId, subject)
    }, SETTLE_MS)
    return () => clearTimeout(pending.current)
  }, [authenticated, installId, subject, pageKey])

  useEffect(() => {
    if (!authenticated || !installId) return
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'active') return
      // Cancel the pending report: sent after the player has left, it would suppress push notifications.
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
    // If there is no id, nothing is reported, and the service sends all push notifications.
    APIOverrides.getDistinctID().then(setInstallId, () => undefined)
  }, [])
  return installId
}
