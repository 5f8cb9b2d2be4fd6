import { tabStorage } from '@quorvex/platform/tabStorage'
import { create } from 'zustand'
import { createJSONStorage, persist } from 'zustand/middleware'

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

/**
 * Stays after a successful check: the code screen still asks whether the player is new. And it stays when the
 * page is reloaded, as phones do while the player reads the code elsewhere.
 */
export const useAuthFlow = create<AuthFlow>()(
  persist(
    (set, _get, store) => ({
      phone: '',
      setSession: set,
      reset: () => set(store.getInitialState(), true),
    }),
    { name: 'sign-in', storage: createJSONStorage(() => tabStorage) },
  ),
)
