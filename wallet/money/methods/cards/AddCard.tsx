/*
 * Makes sure there is a billing address, then shows the card form for it and sends the card. Both
 * leaving the address step without an address and adding the card end in `onDone`.
 */
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { WithBillingAddress } from '../addresses/WithBillingAddress'
import { AddCardForm } from './AddCardForm'
import { useAddCard } from './useAddCard'

export function AddCard({ onDone, savedAddress, onSaveAddress }: ViewProps<'add-card'>) {
  const finish = () => {
    // Clears the address entered for this card, which would otherwise take precedence over the
    // loaded one next time.
    onSaveAddress(undefined)
    onDone()
  }
  const adding = useAddCard(finish, 'Could not add that card')
  return (
    <WithBillingAddress savedAddress={savedAddress} onSaveAddress={onSaveAddress} onBack={onDone}>
      {(address, changeAddress) => (
        <ViewPage>
          <AddCardForm {...adding} address={address} onChangeAddress={changeAddress} />
        </ViewPage>
      )}
    </WithBillingAddress>
  )
}
