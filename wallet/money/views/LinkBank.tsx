import { EmptyState, Spinner } from '@quorvex/ui'
import { useWallet } from '@quorvex/wallet/core'
import { toast } from '@quorvex/wallet/kit'
import { useEffect, useEffectEvent, useState } from 'react'
import { BankLinkStep } from '../identity/bankLink/BankLinkStep'
import { placeholderOf } from '../identity/bankLink/linkedBank'
import { WithBillingAddress } from '../methods/addresses/WithBillingAddress'
import type { ViewProps } from './viewProps'

/** Links a bank account, which can also receive withdrawals. */
export function LinkBank({ onDone, savedAddress, onSaveAddress }: ViewProps<'link-bank'>) {
  const { accounts, refreshAccounts } = useWallet()
  const latest = placeholderOf(accounts)
  const [placeholder, setPlaceholder] = useState(latest)
  // Keep using the same placeholder account: the service turns it into the linked bank, maybe before this
  // page has received the result of the link.
  if (!placeholder && latest) setPlaceholder(latest)
  if (!placeholder) return <NotReady onRetry={refreshAccounts} />

  const finish = () => {
    void refreshAccounts()
    toast.success('Bank connected')
    onSaveAddress(undefined)
    onDone()
  }
  return (
    <WithBillingAddress savedAddress={savedAddress} onSaveAddress={onSaveAddress} onBack={onDone}>
      {(address, changeAddress) => (
        <BankLinkStep
          // Each link belongs to the address with which it was started, so another address starts a new link.
          key={address.player_address_id}
          placeholderAccount={placeholder}
          address={address}
          onLinked={finish}
          onBack={onDone}
          onChangeAddress={changeAddress}
        />
      )}
    </WithBillingAddress>
  )
}

/**
 * Shown while the player has no placeholder account. The service creates a new one soon after the last one
 * has become a bank.
 */
function NotReady({ onRetry }: { onRetry: () => Promise<void> }) {
  const [isLoading, setIsLoading] = useState(true)
  const refetch = async () => {
    setIsLoading(true)
    await onRetry()
    setIsLoading(false)
  }
  const refetchOnMount = useEffectEvent(refetch)
  useEffect(() => void refetchOnMount(), [])

  if (isLoading) return <Spinner style={{ padding: 48 }} />
  return (
    <EmptyState
      title="We could not reach your bank-linking service just now"
      description="Try again in a moment."
      onRetry={refetch}
    />
  )
}
