/*
 * Lists the accounts that can fund a deposit and lets the player switch between them. A press
 * stores the account's id in the shared `Deposit` state and clears `chooser`, which brings the
 * form back. Accounts that can't take a deposit now stay in the list, dimmed and with the reason.
 */
import type { PaymentAccount } from '@quorvex/api'
import { Badge, Button, Card, HStack, Text, VStack } from '@quorvex/ui'
import { formatCurrency, formatFeePercentage } from '@quorvex/wallet/core'
import { useRestraints } from '../methods/restraints/queries'
import { MIN_DEPOSIT } from '../rules/amounts'
import { depositProblem, maxDepositToday } from '../rules/restraints'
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

/**
 * A component of its own because `useRestraints` is a hook: it has to run once per account, and
 * the number of accounts can change between renders.
 */
function Choice({ deposit, account }: ChoiceProps) {
  const { limit, pickAccount, setChooser } = deposit
  const rail = railOf(account)
  const restraints = useRestraints(account)
  // Tries the smallest allowed deposit: if even that is refused, no amount would do. Without a
  // limit this is undefined, so the account can still be picked, just without a caption.
  const closedReason =
    limit &&
    (railRemaining(limit, rail) === 0
      ? 'Daily limit reached'
      : depositProblem(MIN_DEPOSIT, account, restraints, limit))
  const fee = formatFeePercentage(railFeeRate(limit, rail))
  const left = formatCurrency(maxDepositToday(account, restraints, limit))
  const pick = () => {
    pickAccount(account.account_id)
    setChooser(undefined)
  }
  return (
    <Card
      gap="xs"
      onPress={closedReason ? undefined : pick}
      style={closedReason && { opacity: 0.6 }}
    >
      <HStack gap="sm">
        <Text variant="bodyMedium" style={{ flexShrink: 1 }}>
          {account.account_label}
        </Text>
        {account.default_account && <Badge label="Default" />}
      </HStack>
      {limit && (
        <Text variant="caption" color="textSecondary">
          {closedReason ?? `${fee} fee · ${left} left today`}
        </Text>
      )}
    </Card>
  )
}
