/*
 * Decides which screen a player sees on opening the wallet. The settings come first, then the
 * terms, the PIN and the identity check, and the wallet opens when none of them is outstanding.
 * The terms and PIN steps don't advance anything themselves: they refresh the settings, and the
 * next render picks the following screen.
 */
import { EmptyState, Spinner } from '@quorvex/ui'
import { useWallet, useWalletSettingsQuery } from '@quorvex/wallet/core'
import { useState } from 'react'
import { VerificationFlow } from '../identity/VerificationFlow'
import { Wallet, type WalletStart } from '../Wallet'
import { PinStep } from './PinStep'
import { TermsStep } from './TermsStep'
import { useWalletOnboarding } from './useWalletOnboarding'

type WalletEntryProps = WalletStart & { onClose: () => void }

/** Shows the setup steps that the player hasn't completed yet, and then the wallet. */
export function WalletEntry(start: WalletEntryProps) {
  const { settings, refreshSettings } = useWallet()
  const { completion } = useWalletOnboarding()
  // Called above the early returns, as hooks must be, so its state survives the change from one
  // step to the next.
  const verification = useVerificationDue()

  if (!settings) return <NoSettings />
  if (!completion.agreed_to_terms) {
    return <TermsStep onAgreed={() => void refreshSettings()} onCancel={start.onClose} />
  }
  if (!completion.pin_set) return <PinStep onDone={() => void refreshSettings()} />
  if (verification.isDue) {
    return <VerificationFlow onVerified={verification.finish} onCancel={start.onClose} />
  }
  return <Wallet {...start} />
}

/**
 * Whether to show the identity check. It stays open after a successful check, so that the player sees the
 * result before the wallet opens.
 */
function useVerificationDue() {
  const { vouched_status } = useWallet().player
  const isVerified = vouched_status === 'verified'
  const [wasVerified, setWasVerified] = useState(isVerified)
  const [isDue, setIsDue] = useState(!isVerified)
  // Adjusts the state during render when the status changes; updating `wasVerified` stops this
  // from looping. On unverified to verified, `isDue` stays true until `finish` is called. On
  // verified to unverified, it becomes true again.
  if (wasVerified !== isVerified) {
    setWasVerified(isVerified)
    if (!isVerified) setIsDue(true)
  }
  return { isDue, finish: () => setIsDue(false) }
}

function NoSettings() {
  const { isPending, refetch } = useWalletSettingsQuery()
  if (isPending) return <Spinner size="large" style={{ flex: 1 }} />
  return (
    <EmptyState
      tone="error"
      title="Your wallet could not be opened"
      description="Your money is safe. Check your connection, then try again."
      actionLabel="Try again"
      onAction={() => void refetch()}
    />
  )
}
