import type { CardDetail, PaymentAccount } from '@quorvex/api'
import { useAccounts } from '@quorvex/wallet/core'
import { useSubmit } from '@quorvex/wallet/money'
import type { ComponentProps } from 'react'
import { AddCardForm } from '../adding/AddCardForm'
import { Page } from './Page'

type AddCardPageProps = Pick<ComponentProps<typeof Page>, 'back'> & { onDone: () => void }

export function AddCardPage({ back, onDone }: AddCardPageProps) {
  const { addCard, findAccount } = useAccounts()
  const { loading, error, submit } = useSubmit()
  const add = (account: PaymentAccount, card: CardDetail) =>
    submit<unknown>({
      write: () => addCard(account, card),
      lookUp: () => findAccount(({ account_label }) => account_label === account.account_label),
      success: 'Card added',
      fallback: 'Failed to add card',
      onDone,
    })
  return (
    <Page back={back}>
      <AddCardForm onSubmit={add} loading={loading} error={error} />
    </Page>
  )
}
