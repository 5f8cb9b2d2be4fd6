import { useEffect, useEffectEvent, useRef, useState } from 'react'

export type SwipeOptions = {
  onConfirm: () => void
  /** Told when a finger comes down on it, and when it has left. */
  onSwiping?: (isSwiping: boolean) => void
  loading: boolean
  disabled: boolean
}

type ConfirmOptions = Omit<SwipeOptions, 'onSwiping'> & {
  /** It can be used again. */
  onRearm: () => void
}

/** The share of the way from which a release confirms. */
export const CONFIRM_SHARE = 0.85

/** Time to see what the operation came to, before the thumb goes back. */
const REARM_MS = 250

/** Confirms exactly once, and again only after the operation that this started has ended. */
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
