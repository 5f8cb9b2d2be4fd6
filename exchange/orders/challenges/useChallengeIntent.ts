import { type ChallengeTarget, useSlip } from '@quorvex/exchange/slip'
import { endsWithTurn } from '@quorvex/frame/session'
import { create } from 'zustand'

type ChallengeIntent = {
  target: ChallengeTarget | null
  set: (target: ChallengeTarget) => void
  clear: () => void
}

/** Whom the player set out to challenge before choosing a market. */
export const useChallengeIntent = create<ChallengeIntent>(set => ({
  target: null,
  set: target => {
    set({ target })
    // Also with the ticket that stands open: the next order is meant for them.
    useSlip.getState().choose({ opponent: target })
  },
  clear: () => set({ target: null }),
}))

endsWithTurn(useChallengeIntent)
