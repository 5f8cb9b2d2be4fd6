import { useChallengeTarget } from '@quorvex/exchange/orders'
import { type ChallengeTarget, useSlip } from '@quorvex/exchange/slip'
import { useState } from 'react'

/** Whom the order goes to: until the player chooses, whom they had set out to challenge when they picked the outcome. */
export function useOpponent() {
  const target = useChallengeTarget()
  const chosen = useSlip(slip => slip.chosen.opponent)
  const ticket = useSlip(slip => slip.ticket)
  const [first, setFirst] = useState({ ticket, target })
  if (first.ticket !== ticket) setFirst({ ticket, target })
  const opponent = (chosen === undefined ? first.target : chosen) ?? undefined
  const choose = (next: ChallengeTarget | undefined) =>
    useSlip.getState().choose({ opponent: next ?? null })
  return [opponent, choose] as const
}
