/*
 * Connects the form for a bank account to the request that adds it. The form's two records travel
 * as one tuple, because submit takes a single value, and are spread again for the API call. onDone
 * is passed as the success callback.
 */
import { type AchDetail, type PaymentAccount, WalletApi } from '@quorvex/api'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { useSubmit } from '../useSubmit'
import { AddACHForm } from './AddACHForm'

export function AddBank({ onDone }: ViewProps<'add-ach'>) {
  const { loading, error, submit } = useSubmit({
    write: (bank: [PaymentAccount, AchDetail]) => WalletApi.addACHAccount(...bank),
    changes: 'paymentMethod',
    success: 'Bank account added',
    fallback: 'Could not add that account',
  })
  return (
    <ViewPage>
      <AddACHForm
        onSubmit={(...bank) => submit(bank, { onSuccess: onDone })}
        loading={loading}
        error={error}
      />
    </ViewPage>
  )
}
