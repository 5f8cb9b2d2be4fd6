/*
 * Wraps the gallery's routes in the providers they need and waits for the fonts before drawing
 * anything. The theme is taken from the address, and a value other than dark or light forces
 * nothing.
 */
import { PlatformRoot } from '@quorvex/platform/PlatformRoot'
import { useAppFonts } from '@quorvex/shell/start/fonts'
import { ThemeProvider, ToastProvider } from '@quorvex/ui'
import { Slot, useGlobalSearchParams } from 'expo-router'
import { SafeAreaProvider } from 'react-native-safe-area-context'

/** The design system on one page. `?theme=dark` forces a theme. */
export default function GalleryLayout() {
  const { theme } = useGlobalSearchParams<{ theme?: string }>()
  // No return may come before this line, because it calls a hook that has to run on every render.
  if (!useAppFonts()) return null
  return (
    <PlatformRoot>
      <SafeAreaProvider>
        <ThemeProvider forcedMode={theme === 'dark' || theme === 'light' ? theme : undefined}>
          <ToastProvider>
            <Slot />
          </ToastProvider>
        </ThemeProvider>
      </SafeAreaProvider>
    </PlatformRoot>
  )
}
