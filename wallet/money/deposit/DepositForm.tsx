/*
 * Lays out the deposit form from the state in `useDeposit`. The typed text goes up through
 * `setTyped` and comes back as `plan`, which supplies the amount, the suggestions, the error and
 * the breakdown. The preflight's requirements decide whether the security code, the billing
 * address and the location are asked for. Nothing is sent from here: the pay button is in the
 * sheet's footer and depends on the same state.
 */
import { Card, Field, formatDate, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { formatCurrency, formatFeePercentage } from '@quorvex/wallet/core'
import { CheckRow } from '../CheckRow'
import { formatAddress } from '../methods/addresses/formatAddress'
import { AmountEntry } from '../transfers/AmountEntry'
import { ChoiceCard } from '../transfers/ChoiceCard'
import { DataPlaceholder } from '../transfers/DataPlaceholder'
import { LocationNeeded } from '../transfers/LocationNeeded'
import { DepositBreakdown } from './DepositBreakdown'
import { suggestDeposits } from './depositRules'
import type { Deposit } from './useDeposit'

type DepositFormProps = { deposit: Deposit; onAddAddress: () => void }

/**
 * Ticking this sets `hasAgreed`, without which `canPay` stays false. The tick is cleared each time
 * the sheet opens.
 */
const CONSENT =
  "I'm the authorised user of this payment method and I consent to this charge. I understand it's final and non-refundable, and that a chargeback will be investigated as fraud using the location and device information logged with it."

export function DepositForm({ deposit, onAddAddress }: DepositFormProps) {
  // While `plan` is undefined, the amount field still works, but shows an amount of 0, no
  // suggestions and no error.
  const { shortfall, typed, setTyped, plan, limit, limits, preflight } = deposit
  const { requires } = preflight
  return (
    <VStack gap="lg">
      {shortfall > 0 && (
        <Text variant="bodyMedium">{`You're ${formatCurrency(shortfall)} short for this order.`}</Text>
      )}
      <HoldWarning {...deposit} />
      <AmountEntry
        text={typed}
        amount={plan?.amount ?? 0}
        suggestions={plan ? suggestDeposits(shortfall, plan.leftToday) : []}
        error={plan?.problem}
        onChange={setTyped}
      />
      {/* Without the limits, the app knows neither the fee nor whether the deposit is allowed. */}
      {!limit && <DataPlaceholder dataName="deposit limits" query={limits} />}
      <PayWith {...deposit} />
      <DepositBreakdown {...deposit} />
      {requires.cvv && <SecurityCode {...deposit} />}
      {requires.billingAddress && <BillingAddress deposit={deposit} onAddAddress={onAddAddress} />}
      {requires.location && !preflight.location?.coordinates && (
        <LocationNeeded
          {...preflight}
          reason="We have to confirm what state you're in before taking a deposit."
        />
      )}
      <Card>
        <CheckRow label={CONSENT} checked={deposit.hasAgreed} onChange={deposit.setHasAgreed} />
      </Card>
    </VStack>
  )
}

/**
 * Warns before the player goes on that none of the money would be available at once. If even a
 * part is instant, this stays hidden and `DepositBreakdown` explains the split instead.
 */
function HoldWarning({ plan, limit, shortfall }: Deposit) {
  if (!plan || plan.split.instant > 0 || plan.amount === 0 || plan.problem) return null
  const day = formatDate(plan.clearsAt, 'date')
  const clearing = formatCurrency(limit?.instant_deposits ?? 0)
  const instantLimit = formatCurrency(limit?.instant_limit ?? 0)
  return (
    <Card tone="sunken" gap="xs">
      <HStack gap="sm">
        <Icon name="clock" size={16} color="warning" />
        <Text variant="bodyMedium" style={{ flex: 1 }}>
          {shortfall > 0
            ? "This deposit won't cover this order"
            : `This deposit would be held until ${day}`}
        </Text>
      </HStack>
      <Text variant="caption" color="textSecondary">
        {`${clearing} is still clearing against your ${instantLimit} instant limit, so new deposits aren't available to trade until then.`}
      </Text>
    </Card>
  )
}

/**
 * `pendingAccounts` is the query itself as long as it has no data, so an empty list that has
 * loaded gets past the placeholder and shows “No payment method”.
 */
function PayWith({ account, pendingAccounts, plan, setChooser }: Deposit) {
  if (pendingAccounts) return <DataPlaceholder dataName="payment methods" query={pendingAccounts} />
  return (
    <ChoiceCard
      label="Pay with"
      value={account?.account_label ?? 'No payment method'}
      action="Change"
      caption={
        account && plan
          ? `${formatFeePercentage(plan.feeRate)} fee · ${formatCurrency(plan.leftToday)} left today`
          : undefined
      }
      onPress={() => setChooser('account')}
    />
  )
}

/**
 * `setCode` keeps at most 4 digits, and paying takes at least 3. Picking an account clears the
 * field, because the code belongs to one card.
 */
function SecurityCode({ account, code, setCode }: Deposit) {
  return (
    <Field
      label={`Security code for ${account?.account_label || 'this card'}`}
      hint="The 3 or 4 digits on your card. We do not store it."
      placeholder="123"
      keyboardType="number-pad"
      secureTextEntry
      autoComplete="cc-csc"
      value={code}
      onChangeText={setCode}
    />
  )
}

function BillingAddress({ deposit, onAddAddress }: DepositFormProps) {
  const { billingAddress, addresses, pendingAddresses } = deposit.preflight
  if (pendingAddresses) return <DataPlaceholder dataName="addresses" query={pendingAddresses} />
  // With one saved address that is already in use, there is no action label, though the card can
  // still be pressed. With several, it says “Change”.
  const action = !billingAddress ? 'Add' : addresses.length > 1 ? 'Change' : undefined
  const { street, city, state, zip } = billingAddress ?? {}
  // A press opens the chooser if there is any address to pick from, and otherwise goes straight to
  // adding one, which spares the player an empty list.
  return (
    <ChoiceCard
      label="Billing address"
      value={
        billingAddress ? formatAddress(street, city, state, zip) : 'Add the address on this account'
      }
      action={action}
      onPress={addresses.length > 0 ? () => deposit.setChooser('address') : onAddAddress}
    />
  )
}
