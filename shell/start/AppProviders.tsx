import { ConfirmProvider } from '@quorvex/frame'
import { makeQueryClient, useAppFocusRefetch } from '@quorvex/frame/queries'
import { ApiProvider } from '@quorvex/frame/session'
import { NativeRoots } from '@quorvex/platform/NativeRoots'
import { ThemeProvider, ToastProvider } from '@quorvex/ui'
import { QueryClientProvider } from '@tanstack/react-query'
import { type ReactNode, useState } from 'react'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { SplashGate } from './SplashGate'
import { useStoredPreference } from './storedPreference'
import { useCaptureAttribution } from './useCaptureAttribution'

const EXPERIENCES = ['trading', 'simple'] as const
const APPEARANCES = ['light', 'dark', 'system'] as const

/** Built once, for the life of the app. */
export function AppProviders({ children }: { children: ReactNode }) {
  const [queryClient] = useState(makeQueryClient)
  const [experience, setExperience] = useStoredPreference('experience_mode', EXPERIENCES, 'trading')
  const [appearance, setAppearance] = useStoredPreference(
    'appearance_preference',
    APPEARANCES,
    'system',
  )
  useAppFocusRefetch()
  useCaptureAttribution()

  return (
    <NativeRoots>
      <SafeAreaProvider>
        <QueryClientProvider client={queryClient}>
          <ThemeProvider
            preference={appearance}
            onPreferenceChange={setAppearance}
            experience={experience}
            onExperienceChange={setExperience}
          >
            <ToastProvider>
              <ConfirmProvider>
                <ApiProvider>
                  <SplashGate />
                  {children}
                </ApiProvider>
              </ConfirmProvider>
            </ToastProvider>
          </ThemeProvider>
        </QueryClientProvider>
      </SafeAreaProvider>
    </NativeRoots>
  )
}
