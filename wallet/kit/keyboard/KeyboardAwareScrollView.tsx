/*
 * Wraps a ScrollView so that the focused field ends up above the system's keyboard. When the
 * keyboard has appeared, it measures the field published by TextInput and scrolls by the amount
 * that is hidden.
 */
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import {
  Keyboard,
  type KeyboardEvent,
  ScrollView,
  type ScrollViewProps,
  useWindowDimensions,
} from 'react-native'
import { keyboardAwareFocusedInput, measurePosition } from './position'

type KeyboardAwareScrollViewProps = ScrollViewProps & {
  /** The distance to keep between the field and the keyboard. */
  extraScrollHeight?: number
  /** If false, it works like a plain ScrollView. */
  enabled?: boolean
  scrollViewRef?: RefObject<ScrollView | null>
}

/** Scrolls the focused `TextInput` into view above the on-screen keyboard. */
export function KeyboardAwareScrollView({
  extraScrollHeight = 40,
  enabled = true,
  scrollViewRef,
  onScroll,
  ...scrollProps
}: KeyboardAwareScrollViewProps) {
  const ownRef = useRef<ScrollView>(null)
  const scroller = scrollViewRef ?? ownRef
  // scrollTo takes an absolute position, so the current one is tracked here. A ref avoids a render
  // for each scroll event.
  const offset = useRef(0)
  const window = useWindowDimensions()

  const reveal = useEffectEvent(async ({ endCoordinates }: KeyboardEvent) => {
    const field = keyboardAwareFocusedInput.current
    if (!field) return
    const { y, height } = await measurePosition(field)
    // In a window 800 high with a keyboard of 300, a field at 480 that is 40 high gives 480 + 40 +
    // 40 - 500 = 60, so the content scrolls 60 further. Zero or less means that the field is
    // already clear.
    const overflow = y + height + extraScrollHeight - (window.height - endCoordinates.height)
    if (overflow > 0) scroller.current?.scrollTo({ y: offset.current + overflow, animated: true })
  })
  useEffect(() => {
    if (!enabled) return
    const listener = Keyboard.addListener('keyboardDidShow', event => void reveal(event))
    return () => listener.remove()
  }, [enabled])

  return (
    <ScrollView
      {...(enabled && KEYBOARD_PROPS)}
      {...scrollProps}
      ref={scroller}
      onScroll={event => {
        offset.current = event.nativeEvent.contentOffset.y
        onScroll?.(event)
      }}
    />
  )
}

const KEYBOARD_PROPS: ScrollViewProps = {
  keyboardShouldPersistTaps: 'handled',
  keyboardDismissMode: 'interactive',
  automaticallyAdjustKeyboardInsets: false,
  scrollEventThrottle: 16,
}
