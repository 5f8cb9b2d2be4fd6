import { useApi } from '@quorvex/frame/session'
import * as SplashScreen from 'expo-splash-screen'
import { useEffect } from 'react'

/** A shorter splash screen would look like a flicker. */
const MIN_SPLASH_MS = 550

const loadedAt = Date.now()

/** Keeps the splash screen up until the session has started. */
export function SplashGate() {
  const { ready } = useApi()
  useEffect(() => {
    if (!ready) return
    const wait = Math.max(0, MIN_SPLASH_MS - (Date.now() - loadedAt))
    const timer = setTimeout(() => SplashScreen.hide(), wait)
    return () => clearTimeout(timer)
  }, [ready])
  return null
}
