import { announce } from '@quorvex/platform/announce'
import { backNavigation } from '@quorvex/platform/backNavigation'
import type { ReactNode } from 'react'
import { Modal } from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { useReanimatedKeyboardAnimation } from 'react-native-keyboard-controller'
import Animated, { useAnimatedStyle } from 'react-native-reanimated'
import { useStepChange } from './useStepChange'

export type ModalWindowProps = {
  /** Names the window for screen readers. */
  label?: string
  /** The content is rendered in advance, but the window isn't open yet. */
  isPrerendered: boolean
  /** While the window closes, it ignores presses: a quick second one would confirm twice. */
  isClosing: boolean
  /** Asks the owner to close the whole window, not only the latest step in it. */
  onClose: () => void
  children: ReactNode
}

/** A transparent window above everything else. The keyboard doesn't cover its content. */
export function ModalWindow({ label, isPrerendered, isClosing, children }: ModalWindowProps) {
  const keyboard = useReanimatedKeyboardAnimation()
  const aboveKeyboard = useAnimatedStyle(() => ({ paddingBottom: -keyboard.height.get() }))
  useStepChange(label, announce)
  // A `Modal` would be visible as soon as it is rendered.
  if (isPrerendered) return children
  return (
    <Modal
      transparent
      animationType="none"
      statusBarTranslucent
      navigationBarTranslucent
      // While a window is open, it receives the back button instead of the app.
      onRequestClose={() => void (isClosing || backNavigation.closeLatestLayer())}
    >
      {/* Gestures only work inside a root view in the same window. */}
      <GestureHandlerRootView style={{ flex: 1 }}>
        <Animated.View
          style={[{ flex: 1, pointerEvents: isClosing ? 'none' : 'box-none' }, aboveKeyboard]}
        >
          {children}
        </Animated.View>
      </GestureHandlerRootView>
    </Modal>
  )
}
