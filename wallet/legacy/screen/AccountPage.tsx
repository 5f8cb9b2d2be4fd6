/*
 * Shows one payment method and connects its actions. Setting the default and removing the account
 * are written from here and lead back to the list on success, while the limit, snooze and
 * verification actions open views of their own through go. Verification is offered only for a bank
 * account whose status is "verify".
 */
import { type PaymentAccount, WalletApi } from '@quorvex/api'
import { isBank } from '@quorvex/wallet/core'
import { Button } from '@quorvex/wallet/kit'
import { AccountDetail, useSubmit } from '@quorvex/wallet/money'
import { askToRemove } from './askToRemove'
import { Page } from './Page'
import { useSetDefault } from './useSetDefault'
import type { Go } from './views'

/** Shows one payment method with its actions. */
export function AccountPage({ account, go }: { account: PaymentAccount; go: Go }) {
  const setDefault = useSetDefault()
  const removal = useSubmit({
    write: WalletApi.removeAccount,
    changes: 'paymentMethod',
    itemOf: accountId => accountId,
    success: 'Account removed',
    fallback: 'Failed to remove account',
  })
  const { account_id, status } = account
  // The account comes from the view and isn't updated by a write, so staying here after a success
  // would show outdated details.
  const toList = () => go({ kind: 'list' })

  const remove = () => removal.submit(account_id, { onSuccess: toList })
  return (
    <Page back={{ label: 'Accounts', onPress: toList }}>
      <AccountDetail
        account={account}
        onSetDefault={() => setDefault(account, { onSuccess: toList })}
        onSetLimit={() => go({ kind: 'set-limit', account })}
        onSetSnooze={() => go({ kind: 'set-snooze', account })}
        onRemove={() => askToRemove(remove)}
        isRemoving={removal.loading}
        error={removal.error}
      />
      {isBank(account) && status === 'verify' && (
        <Button variant="outline" size="sm" onPress={() => go({ kind: 'verify-ach', account })}>
          Verify This Account
        </Button>
      )}
    </Page>
  )
}
