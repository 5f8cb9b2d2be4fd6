import { useChallengeTarget } from '@quorvex/exchange/orders'
import type { ChallengeTarget, SlipSelection } from '@quorvex/exchange/slip'
import { useState } from 'react'

/**
 * Whom the order goes to: whom the player has set out to challenge, or chosen in the ticket since. That stays
 * once the intent has ended: an order for one player must not become one for everybody.
 */
export function useOpponent({ action }: SlipSelection, isBlank: boolean) {
  const target = useChallengeTarget() ?? undefined
  const [opponent, setOpponent] = useState<ChallengeTarget | undefined>(target)
  const [followed, setFollowed] = useState(target)
  if (target !== followed) {
    setFollowed(target)
    if (target || isBlank) setOpponent(target)
  }
  // A sale has no opponent, and leaves none to the next ticket.
  if (action === 'sell' && opponent !== target) setOpponent(target)
  return [opponent, setOpponent] as const
}
