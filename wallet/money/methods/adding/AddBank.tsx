import type { AchDetail, PaymentAccount } from '@quorvex/api'
import { useAccounts } from '@quorvex/wallet/core'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { useSubmit } from '../useSubmit'
import { AddACHForm } from './AddACHForm'

export function AddBank({ goHome }: ViewProps<'add-ach'>) {
  const { addACH } = useAccounts()
  const { loading, error, submit } = useSubmit()
  const add = (account: PaymentAccount, detail: AchDetail) =>
    submit<unknown>({
      write: () => addACH(account, detail),
      success: 'Bank account added',
      fallback: 'Could not add that account',
      onDone: goHome,
    })
  return (
    <ViewPage>
      <AddACHForm onSubmit={add} loading={loading} error={error} />
    </ViewPage>
  )
}
