import { APIOverrides } from '@quorvex/api'
import { create } from 'zustand'

/** A phone-code sign-in on its way from the phone screen to the code screen. */
type PhoneSignIn = {
  /** Digits only. */
  phone: string
  referralCode?: string
  verificationSessionId?: string
  authStrategyIdentifierId?: string
  deviceId?: string
  /** The number belonged to nobody when the code was sent. */
  isNewPlayer?: boolean
}

type AuthFlow = PhoneSignIn & {
  setSession: (fields: Partial<PhoneSignIn>) => void
  reset: () => void
}

/** Stays after a successful check: the code screen still asks whether the player is new. */
export const useAuthFlow = create<AuthFlow>()((set, _get, store) => ({
  phone: '',
  setSession: set,
  reset: () => set(store.getInitialState(), true),
}))

// Also when the player has signed out in another browser tab.
APIOverrides.onSessionEnd(() => useAuthFlow.getState().reset())
