import type { PaymentAccount } from '@quorvex/api'
import { Badge, Button, Card, HStack, Text, VStack } from '@quorvex/ui'
import { formatCurrency, formatFeePercentage } from '@quorvex/wallet/core'
import { railFeeRate, railOf, railRemaining } from '../rules/walletMoney'
import type { Deposit } from './useDeposit'

export type ChooserProps = { deposit: Deposit; onAdd: () => void }

export function AccountChooser({ deposit, onAdd }: ChooserProps) {
  return (
    <VStack>
      {deposit.accounts.map(account => (
        <Choice key={account.account_id} deposit={deposit} account={account} />
      ))}
      <Button title="Add an account" variant="secondary" fullWidth onPress={onAdd} />
    </VStack>
  )
}

type ChoiceProps = Pick<ChooserProps, 'deposit'> & { account: PaymentAccount }

function Choice({ deposit, account }: ChoiceProps) {
  const { limit, pickAccount, setChooser } = deposit
  const rail = railOf(account)
  const left = railRemaining(limit, rail)
  const isSpent = limit !== undefined && left === 0
  const fee = formatFeePercentage(railFeeRate(limit, rail))
  const pick = () => {
    pickAccount(account.account_id)
    setChooser(undefined)
  }
  return (
    <Card gap="xs" onPress={isSpent ? undefined : pick} style={isSpent && { opacity: 0.6 }}>
      <HStack gap="sm">
        <Text variant="bodyMedium" style={{ flexShrink: 1 }}>
          {account.account_label}
        </Text>
        {account.default_account && <Badge label="Default" />}
      </HStack>
      {limit && (
        <Text variant="caption" color="textSecondary">
          {isSpent ? 'Daily limit reached' : `${fee} fee · ${formatCurrency(left)} left today`}
        </Text>
      )}
    </Card>
  )
}
