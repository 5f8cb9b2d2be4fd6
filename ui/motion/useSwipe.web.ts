import { useEffect, useEffectEvent, useRef } from 'react'
import type { PointerEvent, View } from 'react-native'
import { useMotion } from './motion'
import { travelOn } from './swipeSize'
import { CONFIRM_SHARE, type SwipeOptions, useConfirmOnce } from './useConfirmOnce'

const ARRIVING_MS = 120
const RETURNING_MS = 250

/** The browser's own pointer events do: the order ticket opens the sooner without a library for them. */
export function useSwipe({ onConfirm, onSwiping, loading, disabled }: SwipeOptions) {
  const { ms } = useMotion()
  const track = useRef<View>(null)
  /** The finger that draws the thumb now: the last to come down, and where it did. */
  const finger = useRef<{ pointerId: number; startX: number }>(undefined)

  const way = () => travelOn(elementOf(track.current)?.offsetWidth ?? 0)
  const draw = (share: number, settlingMs: number) => {
    const drawn = share * way()
    const style = elementOf(track.current)?.style
    style?.setProperty('--share', String(share))
    style?.setProperty('--drawn', `${drawn}px`)
    style?.setProperty('--settling', `${ms(settlingMs)}ms`)
  }
  const { isBusy, confirm, activate } = useConfirmOnce({
    onConfirm,
    loading,
    disabled,
    onRearm: () => draw(0, RETURNING_MS),
  })

  const letGo = (share: number) => {
    if (!finger.current) return
    finger.current = undefined
    if (share >= CONFIRM_SHARE) {
      draw(1, ARRIVING_MS)
      confirm()
    } else {
      draw(0, RETURNING_MS)
    }
    onSwiping?.(false)
  }
  /** Tells the share of its way that the finger has drawn the thumb. Other fingers draw nothing. */
  const drawnTo =
    (use: (share: number) => void) =>
    ({ nativeEvent: { pointerId, clientX } }: PointerEvent) => {
      if (finger.current?.pointerId !== pointerId) return
      use(Math.min(Math.max((clientX - finger.current.startX) / way(), 0), 1))
    }

  // What can't be confirmed any more leaves the finger, and doesn't come back to it.
  const isUsable = !disabled && !isBusy
  const drop = useEffectEvent(() => letGo(0))
  useEffect(() => {
    if (!isUsable) drop()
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
      onPointerMove: drawnTo(share => draw(share, 0)),
      onPointerUp: drawnTo(letGo),
      onPointerCancel: drawnTo(() => letGo(0)),
    },
    isBusy,
    activate,
  }
}

/** In a browser a view is the element itself. */
function elementOf(view: View | null) {
  return view as unknown as HTMLElement | null
}
