import type { CardDetail, PaymentAccount, PlayerAddress } from '@quorvex/api'
import { useAccounts } from '@quorvex/wallet/core'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/views'
import { BillTo } from '../addresses/BillTo'
import { useSubmit } from '../useSubmit'
import { AddCardForm } from './AddCardForm'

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
  const { addCard, findAccount } = useAccounts()
  const { loading, error, submit } = useSubmit()
  const add = (account: PaymentAccount, card: CardDetail) =>
    submit({
      write: () => addCard(account, card),
      lookUp: () => findAccount(({ account_label }) => account_label === account.account_label),
      success: 'Card added',
      fallback: 'Could not add that card',
      onDone,
    })
  return (
    <ViewPage>
      <AddCardForm
        address={address}
        onChangeAddress={onChangeAddress}
        onSubmit={add}
        loading={loading}
        error={error}
      />
    </ViewPage>
  )
}
