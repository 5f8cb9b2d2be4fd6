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

/** Asks for the billing address first, unless the player has one or wants another. */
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
  // Until the player is done there, whatever address arrives meanwhile.
  if (!address && !isAsking) setIsAsking(true)
  return (
    <>
      {address && (
        // What was typed waits there for the other address.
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
