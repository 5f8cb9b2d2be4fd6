import { APIOverrides } from '@quorvex/api'
import { create } from 'zustand'

/** A sign-in by texted code. The phone screen fills it in, the code screen reads it. */
type PhoneSignIn = {
  /** Digits only. */
  phone: string
  referralCode?: string
  verificationSessionId?: string
  authStrategyIdentifierId?: string
  deviceId?: string
  /** No account had this phone number when the first code was sent. */
  isNewPlayer?: boolean
}

type AuthFlow = PhoneSignIn & {
  setSession: (fields: Partial<PhoneSignIn>) => void
  reset: () => void
}

/** Isn't reset when the code is accepted, because the code screen reads `isNewPlayer` afterwards. */
export const useAuthFlow = create<AuthFlow>()((set, _get, store) => ({
  phone: '',
  setSession: set,
  reset: () => set(store.getInitialState(), true),
}))

// Also runs when the player signs out in another browser tab.
APIOverrides.onSessionEnd(() => useAuthFlow.getState().reset())
