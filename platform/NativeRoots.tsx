import type { ReactNode } from 'react'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { KeyboardProvider } from 'react-native-keyboard-controller'
import { PressGuard } from './PressGuard'

/** What the device's gestures and keyboard need around everything that uses them. */
export function NativeRoots({ children }: { children: ReactNode }) {
  return (
    <GestureHandlerRootView style={{ flex: 1 }}>
      <KeyboardProvider>
        <PressGuard>{children}</PressGuard>
      </KeyboardProvider>
    </GestureHandlerRootView>
  )
}
