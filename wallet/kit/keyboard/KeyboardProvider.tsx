import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useState,
} from 'react'
import { Keyboard, type KeyboardEvent } from 'react-native'
import { type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated'
import { type InputRef, measurePosition } from './position'

type KeyboardAvoidingValue = {
  /** Sets the input that the keyboard must not cover. Replaces the previous one. */
  registerInput: (input: InputRef) => void
  /** Does nothing. The last input stays registered, because it may lose focus before the keyboard closes. */
  unregisterInput: (input: InputRef) => void
  /** The content's current vertical offset. It is negative when the content has moved up. */
  animatedTranslateY: SharedValue<number>
  /** The offset at the end of the animation. */
  translateY: number
  activeInputRef?: InputRef
}

const KeyboardAvoidingContext = createContext<KeyboardAvoidingValue | null>(null)

/** Distance between the input and the keyboard, in addition to the padding. */
const CLEARANCE = 10

type KeyboardProviderProps = { children: ReactNode; padding?: number; duration?: number }

/** Calculates how far content must move up, so that the keyboard doesn't cover the registered input. */
export function KeyboardProvider({
  children,
  padding = 10,
  duration = 250,
}: KeyboardProviderProps) {
  const [activeInputRef, setActiveInputRef] = useState<InputRef>()
  const [translateY, setTranslateY] = useState(0)
  const animatedTranslateY = useSharedValue(0)

  const moveContent = useEffectEvent(async ({ endCoordinates }: KeyboardEvent) => {
    console.log('⌨️ Keyboard SHOW event fired')
    if (!activeInputRef?.current) return console.log('❌ No focused input ref')
    console.log('✅ Focused input found, measuring...')
    const { y, height } = await measurePosition(activeInputRef.current)
    const top = endCoordinates.screenY
    console.log('📏 Keyboard Y:', top, 'Input Bottom Y:', y + height)
    if (top <= 0) return console.log('⚠️ Invalid keyboard Y, ignoring')
    const overlap = y + height + padding - top
    console.log('📐 Overlap calculated:', overlap)
    if (overlap <= 0) {
      return console.log('✅ Input has enough clearance, no movement needed')
    }
    console.log('⬆️ Moving input by:', -(overlap + CLEARANCE), 'overlap was:', overlap)
    setTranslateY(-(overlap + CLEARANCE))
  })
  useEffect(() => {
    const listeners = [
      Keyboard.addListener('keyboardDidShow', event => void moveContent(event)),
      Keyboard.addListener('keyboardDidHide', () => {
        console.log('⌨️ Keyboard HIDE event fired')
        setTranslateY(0)
      }),
    ]
    return () => {
      for (const listener of listeners) listener.remove()
    }
  }, [])
  useEffect(
    () => animatedTranslateY.set(withTiming(translateY, { duration })),
    [animatedTranslateY, translateY, duration],
  )

  return (
    <KeyboardAvoidingContext
      value={{
        registerInput: input => {
          console.log('🟢 KeyboardContext: registerInput called')
          setActiveInputRef(input)
        },
        unregisterInput: () => console.log('🔴 KeyboardContext: unregisterInput called (no-op)'),
        animatedTranslateY,
        translateY,
        activeInputRef,
      }}
    >
      {children}
    </KeyboardAvoidingContext>
  )
}

export function useKeyboardAvoiding(): KeyboardAvoidingValue {
  const value = useContext(KeyboardAvoidingContext)
  if (!value) throw new Error('useKeyboardAvoiding must be used within KeyboardProvider')
  return value
}
