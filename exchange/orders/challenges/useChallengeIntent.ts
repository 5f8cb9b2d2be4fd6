import type { Id } from '@quorvex/api'
import type { ChallengeTarget } from '@quorvex/exchange/slip'
import { endsWithTurn, useApi } from '@quorvex/frame/session'
import { tabStorage } from '@quorvex/platform/tabStorage'
import { create } from 'zustand'
import { createJSONStorage, persist } from 'zustand/middleware'

type ChallengeIntent = {
  target: ChallengeTarget | null
  /** Tells one intent from the next to the same player. */
  setOutAt?: number
  /** The player sets out: the order in the open ticket is meant for them as well. */
  set: (target: ChallengeTarget) => void
  /** The player has changed their mind. */
  stop: () => void
  /** The challenge that the player set out for at this time was placed. */
  fulfil: (setOutAt: number) => void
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
      set: target => set({ target, setOutAt: Date.now() }),
      stop: () => set({ target: null }),
      fulfil: setOutAt => {
        if (setOutAt === get().setOutAt) set({ target: null })
      },
    }),
    { name: NAME, storage: createJSONStorage(() => tabStorage) },
  ),
)

endsWithTurn(useChallengeIntent, { made: ({ target }) => target, keptAs: NAME })

/** When the player set out for this challenge; absent for one that they chose in its ticket. */
export function setOutFor(opponentId: Id | undefined): number | undefined {
  const { target, setOutAt } = useChallengeIntent.getState()
  return target && target.player_id === String(opponentId) ? setOutAt : undefined
}

/** Waits for its player while nobody is signed in. */
export function useChallengeTarget(): ChallengeTarget | null {
  const { playerId } = useApi()
  const target = useChallengeIntent(intent => intent.target)
  return playerId ? target : null
}
