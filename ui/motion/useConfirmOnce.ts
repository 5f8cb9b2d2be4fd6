import { useEffect, useEffectEvent, useRef, useState } from 'react'

export type SwipeOptions = {
  onConfirm: () => void
  /** Called with true when a finger comes down on the control, and with false when it has left. */
  onSwiping?: (isSwiping: boolean) => void
  loading: boolean
  disabled: boolean
}

type ConfirmOptions = Omit<SwipeOptions, 'onSwiping'> & {
  /** Called when the control can be used again. */
  onRearm: () => void
}

/** The share of the track that the thumb must have passed to confirm when it is released. */
export const CONFIRM_SHARE = 0.85

/** Gives the player time to see the result before the thumb goes back. */
const REARM_MS = 250

/** Calls `onConfirm` once, and again only after the operation that it started has ended. */
export function useConfirmOnce({ onConfirm, loading, disabled, onRearm }: ConfirmOptions) {
  const hasConfirmed = useRef(false)
  const [isConfirmed, setIsConfirmed] = useState(false)
  const isBusy = loading || isConfirmed

  const confirm = () => {
    if (hasConfirmed.current) return
    hasConfirmed.current = true
    setIsConfirmed(true)
    onConfirm()
  }

  const rearm = useEffectEvent(() => {
    hasConfirmed.current = false
    setIsConfirmed(false)
    onRearm()
  })
  useEffect(() => {
    if (loading || !hasConfirmed.current) return
    const rearming = setTimeout(rearm, REARM_MS)
    return () => clearTimeout(rearming)
  }, [loading])

  return {
    isBusy,
    confirm,
    /** Confirms without a swipe, for keys and screen readers. */
    activate: () => {
      if (!disabled && !isBusy) confirm()
    },
  }
}
