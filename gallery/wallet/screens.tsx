import { toast } from '@quorvex/ui'
import { PinAuth } from '@quorvex/wallet/legacy/pin/PinAuth'
import { PinEntry } from '@quorvex/wallet/legacy/pin/PinEntry'
import { PinSetup } from '@quorvex/wallet/legacy/pin/PinSetup'
import type { ReactNode } from 'react'

/** Says what a screen hands to whoever shows it. */
const tell = (what: string) => () => toast.info(what)

/** The first generation's screens, each as the wallet would show it. */
export const SCREENS: Record<string, () => ReactNode> = {
  PinSetup: () => <PinSetup onComplete={tell('PIN agreed')} />,
  PinAuth: () => <PinAuth onAuthenticated={tell('Unlocked')} />,
  PinEntry: () => (
    <>
      <PinEntry
        label="With an error"
        error="That PIN is not right."
        onComplete={tell('Submitted')}
      />
      <PinEntry
        label="While it is checked"
        loading
        autoFocus={false}
        onComplete={tell('Submitted')}
      />
    </>
  ),
}
