import { EmptyState, Spinner } from '@quorvex/ui'
import { useWallet } from '@quorvex/wallet/core'
import { useState } from 'react'
import { Wallet, type WalletStart } from '../Wallet'

type WalletEntryProps = WalletStart & { onClose: () => void }

/** Leads to the wallet, by way of what the player hasn't done yet. */
export function WalletEntry(start: WalletEntryProps) {
  const { settings, loading, refreshAll } = useWallet()
  const [isTryingAgain, setIsTryingAgain] = useState(false)
  const tryAgain = async () => {
    setIsTryingAgain(true)
    await refreshAll()
    setIsTryingAgain(false)
  }

  if (!settings) {
    if (loading || isTryingAgain) return <Spinner size="large" style={{ flex: 1 }} />
    return (
      <EmptyState
        tone="error"
        title="Your wallet could not be opened"
        description="Your money is safe. Check your connection, then try again."
        actionLabel="Try again"
        onAction={tryAgain}
      />
    )
  }
  return <Wallet {...start} />
}
