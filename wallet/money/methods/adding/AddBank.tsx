import type { AchDetail, PaymentAccount } from '@quorvex/api'
import { useAccounts } from '@quorvex/wallet/core'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { useSubmit } from '../useSubmit'
import { AddACHForm } from './AddACHForm'

export function AddBank({ goHome }: ViewProps<'add-ach'>) {
  const { addACH } = useAccounts()
  const { loading, error, submit } = useSubmit({
    write: (bank: [PaymentAccount, AchDetail]) => addACH(...bank),
    changes: 'paymentMethod',
    success: 'Bank account added',
    fallback: 'Could not add that account',
  })
  return (
    <ViewPage>
      <AddACHForm
        onSubmit={(...bank) => submit(bank, { onSuccess: goHome })}
        loading={loading}
        error={error}
      />
    </ViewPage>
  )
}
