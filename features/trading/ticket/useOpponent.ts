import { useChallengeTarget } from '@quorvex/exchange/orders'
import { type ChallengeTarget, useSlip } from '@quorvex/exchange/slip'

/** Whom the order goes to: the one chosen in the ticket, or else whom the player has set out to challenge. */
export function useOpponent() {
  const target = useChallengeTarget()
  const opponent = useSlip(slip => slip.chosen.opponent) ?? target ?? undefined
  const choose = (next: ChallengeTarget | undefined) =>
    useSlip.getState().choose({ opponent: next })
  return [opponent, choose] as const
}
