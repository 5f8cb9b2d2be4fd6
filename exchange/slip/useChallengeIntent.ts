import { resetWithPlayerSession } from '@quorvex/frame/session'
import { create } from 'zustand'
import type { ChallengeTarget } from './terms'

type ChallengeIntent = {
  target: ChallengeTarget | null
  set: (target: ChallengeTarget) => void
  clear: () => void
}

/** The opponent whom the player wants to challenge. The next order ticket becomes a challenge to them. */
export const useChallengeIntent = create<ChallengeIntent>()(set => ({
  target: null,
  set: target => set({ target }),
  clear: () => set({ target: null }),
}))

resetWithPlayerSession(useChallengeIntent)
