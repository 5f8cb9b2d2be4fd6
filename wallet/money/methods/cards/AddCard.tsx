import type { PlayerAddress } from '@quorvex/api'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { BillTo } from '../addresses/BillTo'
import { AddCardForm } from './AddCardForm'
import { useAddCard } from './useAddCard'

export function AddCard({ goHome }: ViewProps<'add-card'>) {
  return (
    <BillTo onBack={goHome}>
      {(address, changeAddress) => (
        <Form address={address} onChangeAddress={changeAddress} onDone={goHome} />
      )}
    </BillTo>
  )
}

type FormProps = { address: PlayerAddress; onChangeAddress: () => void; onDone: () => void }

function Form({ address, onChangeAddress, onDone }: FormProps) {
  const adding = useAddCard(onDone, 'Could not add that card')
  return (
    <ViewPage>
      <AddCardForm address={address} onChangeAddress={onChangeAddress} {...adding} />
    </ViewPage>
  )
}
