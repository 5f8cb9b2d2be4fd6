import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { BillTo } from '../addresses/BillTo'
import { AddCardForm } from './AddCardForm'
import { useAddCard } from './useAddCard'

export function AddCard({ goHome }: ViewProps<'add-card'>) {
  const adding = useAddCard(goHome, 'Could not add that card')
  return (
    <BillTo onBack={goHome}>
      {(address, changeAddress) => (
        <ViewPage>
          <AddCardForm {...adding} address={address} onChangeAddress={changeAddress} />
        </ViewPage>
      )}
    </BillTo>
  )
}
