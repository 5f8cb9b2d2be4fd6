import { endsWithTurn } from '@quorvex/frame/session'
import { create } from 'zustand'
import type { ChallengeTarget } from './terms'

type ChallengeIntent = {
  target: ChallengeTarget | null
  set: (target: ChallengeTarget) => void
  clear: () => void
}

/** Whom the player has set out to challenge: the next ticket is for them. */
export const useChallengeIntent = create<ChallengeIntent>()(set => ({
  target: null,
  set: target => set({ target }),
  clear: () => set({ target: null }),
}))

endsWithTurn(useChallengeIntent)
