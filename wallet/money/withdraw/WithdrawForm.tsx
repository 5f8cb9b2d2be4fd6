/*
 * Draws the main form of the withdrawal sheet from the one object that useWithdrawal returns.
 * Typed text goes up through setTyped, and the plan recalculated from it comes back with the
 * amount, maximum, fee and problem shown here. The sections take the same object and return null
 * when they have nothing to say. No money is sent from here: the button that goes on to the PIN
 * belongs to the sheet's footer.
 */
import { Badge, Card, Divider, HStack, KeyValueRow, MoneyText, Text, VStack } from '@quorvex/ui'
import { formatCurrency, formatFeePercentage } from '@quorvex/wallet/core'
import { Pressable } from 'react-native'
import { MoneyOrDash } from '../home/StatCard'
import { AmountEntry } from '../transfers/AmountEntry'
import { ChoiceCard } from '../transfers/ChoiceCard'
import { DataPlaceholder } from '../transfers/DataPlaceholder'
import { LocationNeeded } from '../transfers/LocationNeeded'
import type { Withdrawal } from './useWithdrawal'
import { suggestWithdrawals } from './withdrawRules'

/**
 * The sheet shows a placeholder until there is a plan, so the null below mainly narrows the type
 * for the rest of the function.
 */
export function WithdrawForm(withdrawal: Withdrawal) {
  const { plan, typed, setTyped, account, receiving, pickNextAccount, weeklyLimit } = withdrawal
  if (!plan) return null
  const { amount, max, problem, allowance } = plan
  return (
    <VStack gap="lg">
      <Withdrawable {...withdrawal} />
      <AmountEntry
        text={typed}
        amount={amount}
        suggestions={suggestWithdrawals(max)}
        error={problem}
        onChange={setTyped}
        onBlur={() => {
          // Lowers an excessive amount once the field is left, not during typing. With a maximum
          // of 200, a typed 250 becomes 200.
          if (amount > max) setTyped(String(max))
        }}
      />
      <VStack gap="sm">
        <ChoiceCard
          label="To"
          value={account?.account_label || 'your bank'}
          {...(receiving.length > 1 && { action: 'Change', onPress: pickNextAccount })}
        />
        <Text variant="caption" color="textSecondary">
          Usually arrives within minutes.
        </Text>
      </VStack>
      <Fee {...withdrawal} />
      <StillNeeded {...withdrawal} />
      <Text variant="caption" color="textSecondary">
        {`${allowance.weeklyRemaining} of ${weeklyLimit} weekly withdrawals left.`}
      </Text>
      <DepositOnly {...withdrawal} />
    </VStack>
  )
}

/**
 * With $300 tradable and $100 of it clearing, this shows $200 and a link reading "Why not
 * $300.00?". The link only sets the panel; the sheet then replaces the form with the explanation.
 */
function Withdrawable({ money, setPanel }: Withdrawal) {
  return (
    <Card gap="xs">
      <Text variant="label" color="textSecondary">
        Withdrawable
      </Text>
      <MoneyOrDash amount={money?.withdrawable} size="numLg" />
      {money?.hasClearing && (
        <Pressable
          role="button"
          onPress={() => setPanel('clearing')}
          style={{ alignSelf: 'flex-start', paddingVertical: 12, marginBottom: -12 }}
        >
          <Text variant="bodyMedium" color="link">
            {`Why not ${formatCurrency(money.availableToTrade)}?`}
          </Text>
        </Pressable>
      )}
    </Card>
  )
}

function Fee({ plan }: Withdrawal) {
  if (!plan || plan.feeRate === 0) return null
  return (
    <Card gap="xs">
      <KeyValueRow
        label={`Fee (${formatFeePercentage(plan.feeRate)})`}
        value={<MoneyText amount={plan.fee} />}
      />
      <KeyValueRow label="Taken from your balance" value={<MoneyText amount={plan.total} />} />
    </Card>
  )
}

/**
 * Explains a missing location or address. Another missing requirement shows nothing here but still
 * disables the button through canSend.
 */
function StillNeeded({ preflight }: Withdrawal) {
  if (preflight.missing === 'location') {
    return (
      <LocationNeeded
        {...preflight}
        reason="We have to confirm what state you're in before sending money out."
      />
    )
  }
  if (preflight.missing !== 'address') return null
  // While the addresses are still pending, show their loading state instead of claiming that there
  // is no address.
  if (preflight.pendingAddresses)
    return <DataPlaceholder dataName="addresses" query={preflight.pendingAddresses} />
  return (
    <Card gap="xs">
      <Text variant="bodyMedium">Billing address needed</Text>
      <Text variant="caption" color="textSecondary">
        Add the address on this account from Payment methods, then come back.
      </Text>
    </Card>
  )
}

function DepositOnly({ depositOnly }: Withdrawal) {
  // Returning early also leaves out the divider, which would otherwise stand above an empty list.
  if (depositOnly.length === 0) return null
  return (
    <>
      <Divider />
      <VStack gap="sm">
        <Text variant="label" color="textSecondary">
          Deposit only
        </Text>
        {depositOnly.map(({ account_id, account_label }) => (
          <HStack key={account_id} justify="space-between">
            <Text color="textSecondary" style={{ flexShrink: 1 }}>
              {account_label}
            </Text>
            <Badge label="Can't receive" filled />
          </HStack>
        ))}
      </VStack>
    </>
  )
}
