import { useChallengeIntent } from '@quorvex/exchange/orders'
import { type ChallengeTarget, type SlipSelection, useSlip } from '@quorvex/exchange/slip'
import { useState } from 'react'

type Outcome = Pick<SlipSelection, 'order_context_hash' | 'action'>

/** Whom the order goes to: until the player chooses, whom they had set out to challenge when they picked the outcome. */
export function useOpponent({ order_context_hash, action }: Outcome) {
  const target = useChallengeIntent(intent => intent.target)
  const chosen = useSlip(slip => slip.chosen.opponent)
  const outcome = `${action} ${order_context_hash}`
  const [first, setFirst] = useState({ outcome, target })
  if (first.outcome !== outcome) setFirst({ outcome, target })
  const opponent = (chosen === undefined ? first.target : chosen) ?? undefined
  const choose = (next: ChallengeTarget | undefined) =>
    useSlip.getState().choose({ opponent: next ?? null })
  return [opponent, choose] as const
}
