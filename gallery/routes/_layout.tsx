import { useAppFonts } from '@quorvex/frame/shell/fonts'
import { ThemeProvider, ToastProvider } from '@quorvex/ui'
import { Slot, useGlobalSearchParams } from 'expo-router'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { KeyboardProvider } from 'react-native-keyboard-controller'
import { SafeAreaProvider } from 'react-native-safe-area-context'

/** The design system on one page. `?theme=dark` forces a theme. */
export default function GalleryLayout() {
  const { theme } = useGlobalSearchParams<{ theme?: string }>()
  if (!useAppFonts()) return null
  return (
    <GestureHandlerRootView style={{ flex: 1 }}>
      <SafeAreaProvider>
        <KeyboardProvider>
          <ThemeProvider forcedMode={theme === 'dark' || theme === 'light' ? theme : undefined}>
            <ToastProvider>
              <Slot />
            </ToastProvider>
          </ThemeProvider>
        </KeyboardProvider>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  )
}
