/*
 * Adds a card in two steps: BillTo supplies the billing address, then the form collects the card
 * and useSubmit runs the write. Both going back and finishing lead to goHome.
 */
import type { CardDetail, PaymentAccount, PlayerAddress } from '@quorvex/api'
import { useAccounts } from '@quorvex/wallet/core'
import { ViewPage } from '../ViewPage'
import type { ViewProps } from '../views/views'
import { AddCardForm } from './AddCardForm'
import { BillTo } from './BillTo'
import { useSubmit } from './useSubmit'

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
  const { addCard, hasAccount } = useAccounts()
  const { loading, error, submit } = useSubmit(onDone)
  // The card is sent only when useSubmit calls write, which also gives the form its loading and
  // error state.
  const add = (account: PaymentAccount, card: CardDetail) =>
    submit({
      write: () => addCard(account, card),
      // The new account is recognised by its label, so the label must be the one that was sent
      // with the card.
      wasDone: () => hasAccount(({ account_label }) => account_label === account.account_label),
      success: 'Card added',
      fallback: 'Could not add that card',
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
