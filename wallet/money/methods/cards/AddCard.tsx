import { useState } from 'react'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { BillTo } from '../addresses/BillTo'
import { AddCardForm, type AddCardFormProps } from './AddCardForm'
import { NO_CARD } from './cardEntry'
import { useAddCard } from './useAddCard'

export function AddCard({ goHome }: ViewProps<'add-card'>) {
  // Here, for the form gives its place to another address for a while.
  const [entry, setEntry] = useState(NO_CARD)
  return (
    <BillTo onBack={goHome}>
      {(address, changeAddress) => (
        <Form
          entry={entry}
          onType={typed => setEntry(current => ({ ...current, ...typed }))}
          address={address}
          onChangeAddress={changeAddress}
          onDone={goHome}
        />
      )}
    </BillTo>
  )
}

type FormProps = Pick<AddCardFormProps, 'entry' | 'onType' | 'address' | 'onChangeAddress'> & {
  onDone: () => void
}

function Form({ onDone, ...form }: FormProps) {
  const adding = useAddCard(onDone, 'Could not add that card')
  return (
    <ViewPage>
      <AddCardForm {...form} {...adding} />
    </ViewPage>
  )
}
