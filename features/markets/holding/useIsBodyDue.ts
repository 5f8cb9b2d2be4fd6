import { useAreHoldingsAwaited } from '@quorvex/exchange/holdings'
import { useAfterInteractions } from '@quorvex/frame'
import { useState } from 'react'

/**
 * A page of markets opens with its head: the rest takes long to draw, and stands lower where the player
 * has something. Once there it stays, whoever signs in.
 */
export function useIsBodyDue(): boolean {
  const isAtRest = useAfterInteractions()
  const areHoldingsAwaited = useAreHoldingsAwaited()
  const [isDue, setIsDue] = useState(false)
  if (!isDue && isAtRest && !areHoldingsAwaited) setIsDue(true)
  return isDue
}
