import { type ChallengeTarget, useSlip } from '@quorvex/exchange/slip'
import { endsWithTurn, useApi } from '@quorvex/frame/session'
import { create } from 'zustand'

type ChallengeIntent = {
  target: ChallengeTarget | null
  /** Who set out. Left open, it's whoever is here. */
  playerId?: string
  set: (target: ChallengeTarget, playerId?: string) => void
  /** The player has changed their mind: the open ticket is no challenge to them either. */
  stop: () => void
  /** For the next ticket. The open one keeps its opponent. */
  clear: () => void
}

/** Whom the player set out to challenge before choosing a market. */
export const useChallengeIntent = create<ChallengeIntent>((set, get) => ({
  target: null,
  set: (target, playerId) => {
    set({ target, playerId })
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

/** Nobody else is held to it, as whoever uses the device once the player's session has ended. */
export function useChallengeTarget(): ChallengeTarget | null {
  const present = useApi().playerId
  return useChallengeIntent(({ target, playerId = present }) =>
    playerId === present ? target : null,
  )
}
