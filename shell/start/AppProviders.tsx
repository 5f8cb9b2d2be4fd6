/*
 * Sets up what the whole app shares: the query cache, theme, toasts, session and confirmations.
 * The stored experience and appearance are read above the theme, which gets their setters too, so
 * that a change made through the theme is written to the device.
 */
import { ConfirmProvider } from '@quorvex/frame'
import { useAppFocusRefetch } from '@quorvex/frame/queries'
import { ApiProvider } from '@quorvex/frame/session'
import { PlatformRoot } from '@quorvex/platform/PlatformRoot'
import { ThemeProvider, ToastProvider } from '@quorvex/ui'
import { QueryClientProvider } from '@tanstack/react-query'
import { type ReactNode, useState } from 'react'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { APPEARANCE, EXPERIENCE, useStoredPreference } from './preferences'
import { appCache } from './queryCache'
import { SplashGate } from './SplashGate'
import { useCaptureAttribution } from './useCaptureAttribution'

export function AppProviders({ children }: { children: ReactNode }) {
  // The function is passed, not called, so that later renders keep the first client. Where data
  // was fetched early, that is the client which holds it.
  const [queryClient] = useState(appCache)
  const [experience, setExperience] = useStoredPreference(EXPERIENCE)
  const [appearance, setAppearance] = useStoredPreference(APPEARANCE)
  useAppFocusRefetch()
  useCaptureAttribution()

  // SplashGate reads the session's state, so it has to stay inside ApiProvider.
  return (
    <PlatformRoot>
      <SafeAreaProvider>
        <QueryClientProvider client={queryClient}>
          <ThemeProvider
            preference={appearance}
            onPreferenceChange={setAppearance}
            experience={experience}
            onExperienceChange={setExperience}
          >
            <ToastProvider>
              <ApiProvider>
                <ConfirmProvider>
                  <SplashGate />
                  {children}
                </ConfirmProvider>
              </ApiProvider>
            </ToastProvider>
          </ThemeProvider>
        </QueryClientProvider>
      </SafeAreaProvider>
    </PlatformRoot>
  )
}
