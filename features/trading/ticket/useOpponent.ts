import { type ChallengeTarget, useChallengeIntent } from '@quorvex/exchange/orders'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { useState } from 'react'

type Outcome = Pick<SlipSelection, 'order_context_hash' | 'action'>

/** Whom the order goes to. Each outcome asks anew whether the player set out to challenge somebody. */
export function useOpponent({ order_context_hash, action }: Outcome) {
  const target = useChallengeIntent(intent => intent.target)
  const outcome = `${action} ${order_context_hash}`
  const [settled, setSettled] = useState<{ outcome: string; opponent?: ChallengeTarget }>()
  if (settled?.outcome !== outcome) {
    setSettled({ outcome, opponent: target ?? undefined })
  }
  const choose = (opponent: ChallengeTarget | undefined) => setSettled({ outcome, opponent })
  return [settled?.opponent, choose] as const
}
