import { Badge, Button, Card, HStack, Text, VStack } from '@quorvex/ui'
import { formatCurrency, formatFeePercentage } from '@quorvex/wallet/core'
import { railFeeRate, railOf, railRemaining } from '../rules/walletMoney'
import type { Deposit } from './useDeposit'

export type ChooserProps = { deposit: Deposit; onAdd: () => void }

export function AccountChooser({ deposit, onAdd }: ChooserProps) {
  const { accounts, limits, pickAccount, setChooser } = deposit
  return (
    <VStack>
      {accounts.map(account => {
        const rail = railOf(account)
        const left = railRemaining(limits.data, rail)
        const isSpent = limits.data !== undefined && left === 0
        const fee = formatFeePercentage(railFeeRate(limits.data, rail))
        const pick = () => {
          pickAccount(account.account_id)
          setChooser(undefined)
        }
        return (
          <Card
            key={account.account_id}
            gap="xs"
            onPress={isSpent ? undefined : pick}
            style={isSpent && { opacity: 0.6 }}
          >
            <HStack gap="sm">
              <Text variant="bodyMedium" style={{ flexShrink: 1 }}>
                {account.account_label}
              </Text>
              {account.default_account && <Badge label="Default" />}
            </HStack>
            {limits.data && (
              <Text variant="caption" color="textSecondary">
                {isSpent
                  ? 'Daily limit reached'
                  : `${fee} fee · ${formatCurrency(left)} left today`}
              </Text>
            )}
          </Card>
        )
      })}
      <Button title="Add an account" variant="secondary" fullWidth onPress={onAdd} />
    </VStack>
  )
}
