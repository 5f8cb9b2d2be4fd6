/*
 * Lists payment accounts as cards under a heading, or a notice if there are none to show. It
 * filters and sorts on each render and keeps no state: the selected card is found by its id, and
 * presses go to the caller's callbacks.
 */
import type { PaymentAccount } from '@quorvex/api'
import { sortByDefault } from '@quorvex/wallet/core'
import { Button, Text, View } from '@quorvex/wallet/kit'
import { type AccountActions, AccountCard } from './AccountCard'

type AccountListProps = Pick<AccountActions, 'onSetDefault'> & {
  accounts: PaymentAccount[]
  onAccountPress?: AccountActions['onPress']
  /**
   * The add button is left out without it.
   */
  onAddPress?: () => void
  selectedAccountId?: string
}

/** The player's payment methods, the default one first. */
export function AccountList(props: AccountListProps) {
  const { accounts, onAccountPress, onSetDefault, onAddPress, selectedAccountId } = props
  // `filter` makes a new array, so sorting can't reorder the caller's `accounts`. If there are
  // only inactive accounts and placeholders, the result is empty and the notice appears.
  const shown = sortByDefault(
    accounts.filter(({ status, ibt_placeholder }) => status !== 'inactive' && !ibt_placeholder),
  )
  return (
    <View gap="sm">
      <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
        <Text variant="label" color="secondary">
          Payment Accounts
        </Text>
        {onAddPress && (
          <Button variant="outline" size="sm" onPress={onAddPress}>
            Add Account
          </Button>
        )}
      </View>
      {shown.length === 0 && (
        <Text color="tertiary" center style={{ padding: 24 }}>
          No payment accounts added yet.
        </Text>
      )}
      {shown.map(account => (
        <AccountCard
          key={account.account_id}
          account={account}
          selected={account.account_id === selectedAccountId}
          onPress={onAccountPress}
          onSetDefault={onSetDefault}
        />
      ))}
    </View>
  )
}
