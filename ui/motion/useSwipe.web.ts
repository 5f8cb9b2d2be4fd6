import { useEffect, useEffectEvent, useRef } from 'react'
import type { PointerEvent, View } from 'react-native'
import { useMotion } from './motion'
import { maxTravel } from './swipeSize'
import { CONFIRM_SHARE, type SwipeOptions, useConfirmOnce } from './useConfirmOnce'

const ARRIVING_MS = 120
const RETURNING_MS = 250

/** Uses the browser's own pointer events, because the order ticket opens faster without a gesture library. */
export function useSwipe({ onConfirm, onSwiping, loading, disabled }: SwipeOptions) {
  const { ms } = useMotion()
  const track = useRef<View>(null)
  /** The finger that drags the thumb, and where it came down. A second finger replaces the first. */
  const finger = useRef<{ pointerId: number; startX: number }>(undefined)

  const trackLength = () => maxTravel(elementOf(track.current)?.offsetWidth ?? 0)
  const moveThumb = (share: number, transitionMs: number) => {
    const offset = share * trackLength()
    const style = elementOf(track.current)?.style
    style?.setProperty('--share', String(share))
    style?.setProperty('--drawn', `${offset}px`)
    style?.setProperty('--settling', `${ms(transitionMs)}ms`)
  }
  const { isBusy, confirm, activate } = useConfirmOnce({
    onConfirm,
    loading,
    disabled,
    onRearm: () => moveThumb(0, RETURNING_MS),
  })

  const release = (share: number) => {
    if (!finger.current) return
    finger.current = undefined
    if (share >= CONFIRM_SHARE) {
      moveThumb(1, ARRIVING_MS)
      confirm()
    } else {
      moveThumb(0, RETURNING_MS)
    }
    onSwiping?.(false)
  }
  /**
   * Returns a listener that calls `use` with the share of the track that the thumb has passed. Ignores
   * fingers that don't drag the thumb.
   */
  const pointerHandler =
    (use: (share: number) => void) =>
    ({ nativeEvent: { pointerId, clientX } }: PointerEvent) => {
      if (finger.current?.pointerId !== pointerId) return
      use(Math.min(Math.max((clientX - finger.current.startX) / trackLength(), 0), 1))
    }

  // If the control becomes disabled or busy during a swipe, the thumb goes back, and only a new swipe moves
  // it again.
  const isUsable = !disabled && !isBusy
  const cancelSwipe = useEffectEvent(() => release(0))
  useEffect(() => {
    if (!isUsable) cancelSwipe()
  }, [isUsable])

  return {
    track,
    pointer: {
      onPointerDown: ({ nativeEvent }: PointerEvent) => {
        const { button, pointerId, clientX } = nativeEvent
        if (!isUsable || button !== 0) return
        elementOf(track.current)?.setPointerCapture(pointerId)
        finger.current = { pointerId, startX: clientX }
        onSwiping?.(true)
      },
      onPointerMove: pointerHandler(share => moveThumb(share, 0)),
      onPointerUp: pointerHandler(release),
      onPointerCancel: pointerHandler(() => release(0)),
    },
    isBusy,
    activate,
  }
}

/** In browsers, the ref of a `View` holds its DOM element. */
function elementOf(view: View | null) {
  return view as unknown as HTMLElement | null
}
