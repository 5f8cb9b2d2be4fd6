import { useAccounts } from '@quorvex/wallet/core'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { useSubmit } from '../useSubmit'
import { AccountDetail } from './AccountDetail'

export function AccountPage({ account: opened, open, goHome }: ViewProps<'account'>) {
  const { accounts, removeAccount } = useAccounts()
  const { loading, error, submit } = useSubmit()
  const { account_id } = opened
  const account = accounts.find(other => other.account_id === account_id) ?? opened
  const remove = () =>
    submit<unknown>({
      write: () => removeAccount(account_id),
      success: 'Account removed',
      fallback: 'Could not remove that account',
      onDone: goHome,
    })
  return (
    <ViewPage>
      <AccountDetail
        account={account}
        onSetLimit={() => open({ kind: 'account-limit', account })}
        onSetSnooze={() => open({ kind: 'account-snooze', account })}
        onRemove={loading ? undefined : remove}
        error={error}
      />
    </ViewPage>
  )
}
