import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { BillTo } from '../addresses/BillTo'
import { AddCardForm } from './AddCardForm'
import { useAddCard } from './useAddCard'

export function AddCard({ goHome, savedAddress, onSaveAddress }: ViewProps<'add-card'>) {
  const finish = () => {
    onSaveAddress(undefined)
    goHome()
  }
  const adding = useAddCard(finish, 'Could not add that card')
  return (
    <BillTo savedAddress={savedAddress} onSaveAddress={onSaveAddress} onBack={goHome}>
      {(address, changeAddress) => (
        <ViewPage>
          <AddCardForm {...adding} address={address} onChangeAddress={changeAddress} />
        </ViewPage>
      )}
    </BillTo>
  )
}
