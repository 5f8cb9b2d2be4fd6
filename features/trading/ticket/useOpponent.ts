import { useChallengeIntent } from '@quorvex/exchange/orders'
import type { ChallengeTarget, SlipSelection } from '@quorvex/exchange/slip'
import { useState } from 'react'

/**
 * Whom the order goes to: whom the player had set out to challenge when the ticket got its first outcome, or has
 * chosen in it since. An order for one player must not become one for everybody.
 */
export function useOpponent({ action }: SlipSelection, isBlank: boolean) {
  const target = useChallengeIntent(intent => intent.target) ?? undefined
  const [opponent, setOpponent] = useState<ChallengeTarget | undefined>(target)
  if (isBlank && opponent !== target) setOpponent(target)
  // A sale has no opponent, and leaves none to the next outcome.
  if (action === 'sell' && opponent) setOpponent(undefined)
  return [opponent, setOpponent] as const
}
