import type { PlayerAddress } from '@quorvex/api'
import { useInnerPage } from '@quorvex/frame'
import { EmptyState, Kept, Spinner } from '@quorvex/ui'
import { type ReactNode, useState } from 'react'
import { AddressStep } from '../../identity/address/AddressStep'
import { useBillingAddress } from '../../identity/address/addresses'
import type { ViewProps } from '../../views/viewProps'

type BillToProps = Pick<ViewProps, 'savedAddress' | 'onSaveAddress'> & {
  onBack: () => void
  children: (address: PlayerAddress, changeAddress: () => void) => ReactNode
}

/**
 * Passes the player's billing address to `children`. Asks for one first if there is none, or if the player
 * wants to use another one.
 */
export function BillTo({ savedAddress, onSaveAddress, onBack, children }: BillToProps) {
  const billing = useBillingAddress()
  const [isAsking, setIsAsking] = useState(false)
  const address = savedAddress ?? billing.address
  const stopAsking = () => setIsAsking(false)
  useInnerPage(isAsking && address !== undefined, stopAsking)

  if (!address && billing.isPending) return <Spinner style={{ padding: 48 }} />
  if (!address && billing.isLoadingError) {
    return <EmptyState title="Couldn't load your addresses" onRetry={billing.refetch} />
  }
  // Kept in the state, so that the form stays open even if an address is loaded in the meantime.
  if (!address && !isAsking) setIsAsking(true)
  return (
    <>
      {address && (
        // Stays mounted while the player enters another address, so that nothing typed there is lost.
        <Kept isShown={!isAsking}>{children(address, () => setIsAsking(true))}</Kept>
      )}
      {isAsking && (
        <AddressStep
          onSaved={added => {
            onSaveAddress(added)
            stopAsking()
          }}
          onBack={address ? stopAsking : onBack}
        />
      )}
    </>
  )
}
