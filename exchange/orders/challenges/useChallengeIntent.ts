import { type ChallengeTarget, useSlip } from '@quorvex/exchange/slip'
import { endsWithTurn, useApi } from '@quorvex/frame/session'
import { tabStorage } from '@quorvex/platform/tabStorage'
import { create } from 'zustand'
import { createJSONStorage, persist } from 'zustand/middleware'

type ChallengeIntent = {
  target: ChallengeTarget | null
  /** The player sets out: the order in the open ticket is meant for them as well. */
  set: (target: ChallengeTarget) => void
  /** The player has changed their mind. */
  stop: () => void
  /** A challenge to this player was placed. */
  fulfil: (playerId: string) => void
}

const NAME = 'challenge'

/**
 * Whom the player has set out to challenge. That ends once a challenge to them was placed, or when the player
 * stops: until then each ticket is for them that isn't given another opponent.
 */
export const useChallengeIntent = create<ChallengeIntent>()(
  persist(
    (set, get) => ({
      target: null,
      set: target => {
        useSlip.getState().choose({ opponent: undefined })
        set({ target })
      },
      stop: () => set({ target: null }),
      fulfil: playerId => {
        const { target } = get()
        if (target?.player_id !== playerId) return
        // A ticket that was opened meanwhile would be for everybody all at once.
        const { chosen, choose } = useSlip.getState()
        choose({ opponent: chosen.opponent ?? target })
        set({ target: null })
      },
    }),
    { name: NAME, storage: createJSONStorage(() => tabStorage) },
  ),
)

endsWithTurn(useChallengeIntent, { made: ({ target }) => target, keptAs: NAME })

/** Waits for its player while nobody is signed in. */
export function useChallengeTarget(): ChallengeTarget | null {
  const { playerId } = useApi()
  const target = useChallengeIntent(intent => intent.target)
  return playerId ? target : null
}
