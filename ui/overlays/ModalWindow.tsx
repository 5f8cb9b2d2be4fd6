import { announce } from '@quorvex/platform/announce'
import { openLayers } from '@quorvex/platform/openLayers'
import type { ReactNode } from 'react'
import { Modal } from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { useReanimatedKeyboardAnimation } from 'react-native-keyboard-controller'
import Animated, { useAnimatedStyle } from 'react-native-reanimated'
import { useNextStep } from './useNextStep'

export type ModalWindowProps = {
  /** Names the window for screen readers. */
  label?: string
  /** Its content is drawn, but the window isn't there yet. */
  isAhead: boolean
  /** On its way out it takes no more presses: a hasty second one would confirm twice. */
  isClosing: boolean
  /** Asks for the whole window to be closed, whatever shows in it. */
  onClose: () => void
  children: ReactNode
}

/** A transparent window above everything, with its content kept clear of the keyboard. */
export function ModalWindow({ label, isAhead, isClosing, children }: ModalWindowProps) {
  const keyboard = useReanimatedKeyboardAnimation()
  const aboveKeyboard = useAnimatedStyle(() => ({ paddingBottom: -keyboard.height.get() }))
  useNextStep(label, announce)
  // The system shows a window as soon as there is one.
  if (isAhead) return children
  return (
    <Modal
      transparent
      animationType="none"
      statusBarTranslucent
      navigationBarTranslucent
      // The window takes the back button from the app.
      onRequestClose={() => void (isClosing || openLayers.leaveLatest())}
    >
      {/* Gestures don't reach beyond their window, so each has a root of its own. */}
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
