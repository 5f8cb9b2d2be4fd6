import type { ReactNode } from 'react'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { KeyboardProvider } from 'react-native-keyboard-controller'
import { PressGuard } from './PressGuard'

/** The providers that gestures and the on-screen keyboard need around the whole app. */
export function PlatformRoot({ children }: { children: ReactNode }) {
  return (
    <GestureHandlerRootView style={{ flex: 1 }}>
      <KeyboardProvider>
        <PressGuard>{children}</PressGuard>
      </KeyboardProvider>
    </GestureHandlerRootView>
  )
}
