import { type ChallengeTarget, useSlip } from '@quorvex/exchange/slip'
import { endsWithTurn } from '@quorvex/frame/session'
import { create } from 'zustand'

type ChallengeIntent = {
  target: ChallengeTarget | null
  set: (target: ChallengeTarget) => void
  /** The player has changed their mind: the open ticket is no challenge to them either. */
  stop: () => void
  /** For the next ticket. The open one keeps its opponent. */
  clear: () => void
}

/** Whom the player set out to challenge before choosing a market. */
export const useChallengeIntent = create<ChallengeIntent>((set, get) => ({
  target: null,
  set: target => {
    set({ target })
    // Also with the ticket that stands open: the next order is meant for them.
    useSlip.getState().choose({ opponent: target })
  },
  stop: () => {
    const { chosen, choose } = useSlip.getState()
    const isOther = chosen.opponent && chosen.opponent.player_id !== get().target?.player_id
    if (!isOther) choose({ opponent: null })
    get().clear()
  },
  clear: () => set({ target: null }),
}))

endsWithTurn(useChallengeIntent)
