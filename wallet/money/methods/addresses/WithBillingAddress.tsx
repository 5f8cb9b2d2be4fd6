import type { PlayerAddress } from '@quorvex/api'
import { useInnerPage } from '@quorvex/frame'
import { EmptyState, KeepState, Spinner } from '@quorvex/ui'
import { type ReactNode, useState } from 'react'
import { AddressStep } from '../../identity/address/AddressStep'
import { useBillingAddress } from '../../identity/address/addresses'
import type { ViewProps } from '../../views/viewProps'

type WithBillingAddressProps = Pick<ViewProps, 'savedAddress' | 'onSaveAddress'> & {
  onBack: () => void
  children: (address: PlayerAddress, changeAddress: () => void) => ReactNode
}

/**
 * Passes the player's billing address to `children`. Asks for one first if there is none, or if the player
 * wants to use another one.
 */
export function WithBillingAddress({
  savedAddress,
  onSaveAddress,
  onBack,
  children,
}: WithBillingAddressProps) {
  const billing = useBillingAddress()
  const [isEntering, setIsEntering] = useState(false)
  const address = savedAddress ?? billing.address
  const stopEntering = () => setIsEntering(false)
  useInnerPage(isEntering && address !== undefined, stopEntering)

  if (!address && billing.isPending) return <Spinner style={{ padding: 48 }} />
  if (!address && billing.isLoadingError) {
    return <EmptyState title="Couldn't load your addresses" onRetry={billing.refetch} />
  }
  // Kept in the state, so that the form stays open even if an address is loaded in the meantime.
  if (!address && !isEntering) setIsEntering(true)
  return (
    <>
      {address && (
        // Stays mounted while the player enters another address, so that nothing typed there is lost.
        <KeepState isShown={!isEntering}>{children(address, () => setIsEntering(true))}</KeepState>
      )}
      {isEntering && (
        <AddressStep
          onSaved={added => {
            onSaveAddress(added)
            stopEntering()
          }}
          onBack={address ? stopEntering : onBack}
        />
      )}
    </>
  )
}
