/*
 * Lets the player see and change the account that pays in the checkout. It switches between a
 * single card for the chosen account and a row of tiles with the whole list. The choice itself
 * belongs to the parent, and only the open or closed state is kept here.
 */
import type { PaymentAccount } from '@quorvex/api'
import { getAccountDisplayLabel, getMethodLabel, useWallet } from '@quorvex/wallet/core'
import { getAccountTypeIcon, Text, useTheme, View } from '@quorvex/wallet/kit'
import { useState } from 'react'
import { Pressable } from 'react-native'
import { AccountTiles } from './AccountTile'
import { CheckoutPayCard } from './CheckoutPayCard'

type AccountSectionProps = {
  accounts: PaymentAccount[]
  chosen?: PaymentAccount
  onChoose: (account: PaymentAccount) => void
  /**
   * Without this callback the list has no tile for adding an account.
   */
  onAddAccount?: () => void
}

/** Shows the account that pays, and lets the player choose another one. */
export function AccountSection({ accounts, chosen, onChoose, onAddAccount }: AccountSectionProps) {
  // Until a balance exists, the tiles get none and show no amount. A balance object without an
  // amount counts as 0.
  const { balance } = useWallet()
  const [isOpen, setIsOpen] = useState(false)
  // With nothing chosen the list is shown even though isOpen is false, so the player can pick at
  // once.
  if (chosen && !isOpen) {
    // A single account with no way to add another leaves nothing to change to, so the card then
    // has no Change button.
    const canChange = accounts.length > 1 || onAddAccount !== undefined
    return (
      <ChosenAccount account={chosen} onChange={canChange ? () => setIsOpen(true) : undefined} />
    )
  }
  return (
    <View gap="xs">
      <Text variant="label" color="secondary">
        Select Account
      </Text>
      <AccountTiles label="Select Account" onAddAccount={onAddAccount}>
        {accounts.map(account => (
          <CheckoutPayCard
            key={account.account_id}
            account={account}
            isSelected={account.account_id === chosen?.account_id}
            balance={balance && (balance.balance ?? 0)}
            onPress={() => {
              onChoose(account)
              // Needed after the list was opened with Change: otherwise it would stay open after
              // the choice.
              setIsOpen(false)
            }}
          />
        ))}
      </AccountTiles>
    </View>
  )
}

function ChosenAccount({ account, onChange }: { account: PaymentAccount; onChange?: () => void }) {
  const { text } = useTheme().theme.colors
  return (
    <View
      variant="card"
      padding="md"
      gap="sm"
      bordered
      shadow="sm"
      style={{ flexDirection: 'row', alignItems: 'center' }}
    >
      {getAccountTypeIcon(account.account_type, account.ach_detail?.ach_type, 24, text.tertiary)}
      <View style={{ flex: 1 }}>
        <Text semibold numberOfLines={1}>
          {getAccountDisplayLabel(account)}
        </Text>
        <Text variant="caption" color="tertiary">
          {getMethodLabel(account)}
        </Text>
      </View>
      {onChange && (
        <Pressable role="button" aria-label="Change account" hitSlop={12} onPress={onChange}>
          <Text color="link">Change</Text>
        </Pressable>
      )}
    </View>
  )
}
