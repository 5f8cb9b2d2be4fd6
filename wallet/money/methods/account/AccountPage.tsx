/*
 * Shows one payment method and lets the player limit, snooze or remove it. The view's account
 * supplies only its id; the record itself is looked up in the wallet on each render, so the page
 * follows the wallet's current data. Limit and snooze open further views, while removal is
 * submitted here and passes onDone as its success callback.
 */
import { WalletApi } from '@quorvex/api'
import { EmptyState } from '@quorvex/ui'
import { useWallet } from '@quorvex/wallet/core'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { useSubmit } from '../useSubmit'
import { AccountDetail } from './AccountDetail'

export function AccountPage({ account: { account_id }, open, onDone }: ViewProps<'account'>) {
  const { accounts } = useWallet()
  const { loading, error, submit } = useSubmit({
    write: WalletApi.removeAccount,
    changes: 'paymentMethod',
    // The value written is the account id itself, so it also names the item.
    itemOf: accountId => accountId,
    success: 'Account removed',
    fallback: 'Could not remove that account',
  })
  const account = accounts.find(other => other.account_id === account_id)
  // It may have been removed on another device, or by a request whose response was lost.
  if (!account) return <EmptyState title="This payment method has been removed" />
  return (
    <ViewPage>
      <AccountDetail
        account={account}
        onSetLimit={() => open({ kind: 'account-limit', account })}
        onSetSnooze={() => open({ kind: 'account-snooze', account })}
        onRemove={() => submit(account_id, { onSuccess: onDone })}
        isRemoving={loading}
        error={error}
      />
    </ViewPage>
  )
}
