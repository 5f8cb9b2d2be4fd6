import { Card, Field, HStack, Icon, Skeleton, Text, VStack } from '@quorvex/ui'
import { formatCurrency, formatFeePercentage } from '@quorvex/wallet/core'
import { CheckRow } from '../CheckRow'
import { AwaitingApproval } from '../home/AwaitingApproval'
import { AmountEntry } from '../transfers/AmountEntry'
import { ChoiceCard } from '../transfers/ChoiceCard'
import { LocationNeeded } from '../transfers/LocationNeeded'
import { UnheardPayments } from '../transfers/UnheardPayments'
import { Unread } from '../transfers/Unread'
import { joined } from './AddressChooser'
import { DepositBreakdown } from './DepositBreakdown'
import { depositOffers, holdWarning } from './depositRules'
import type { Deposit } from './useDeposit'

type DepositFormProps = { deposit: Deposit; onAddAddress: () => void }

const CONSENT =
  "I'm the authorised user of this payment method and I consent to this charge. I understand it's final and non-refundable, and that a chargeback will be investigated as fraud using the location and device information logged with it."

export function DepositForm({ deposit, onAddAddress }: DepositFormProps) {
  const { shortfall, wanted, typed, setTyped, plan, unlawful } = deposit
  // Each answer puts more between the fields.
  if (deposit.isPending) return <Skeleton.List count={6} height={96} />
  return (
    <VStack gap="lg">
      <UnheardPayments name="deposit" />
      {deposit.knowsLeft && <AwaitingApproval />}
      {shortfall > 0 && (
        <Text variant="bodyMedium">{`You're ${formatCurrency(shortfall)} short for this ${wanted}.`}</Text>
      )}
      <HoldWarning {...deposit} />
      <AmountEntry
        typed={typed}
        amount={plan?.amount ?? 0}
        offers={
          plan && deposit.limit ? depositOffers(shortfall, plan.leftToday, deposit.limit) : []
        }
        error={unlawful ?? plan?.problem}
        onChange={setTyped}
      />
      {/* Without the limits nobody can say what a deposit costs, or whether it would go through. */}
      {!deposit.limit && <Unread what="deposit limits" read={deposit.limits} />}
      <PayWith {...deposit} />
      <DepositBreakdown {...deposit} />
      {/* Whoever can't pay is asked for nothing. */}
      {!unlawful && <Needed deposit={deposit} onAddAddress={onAddAddress} />}
    </VStack>
  )
}

/** What the payment asks for besides its amount. */
function Needed({ deposit, onAddAddress }: DepositFormProps) {
  const { preflight, hasAgreed, setHasAgreed } = deposit
  const isLocationAwaited = preflight.requires.location && !preflight.location
  return (
    <>
      {preflight.requires.cvv && <SecurityCode {...deposit} />}
      {preflight.requires.billingAddress && (
        <BillingAddress deposit={deposit} onAddAddress={onAddAddress} />
      )}
      {preflight.requires.location && (
        <LocationNeeded
          {...preflight}
          reason="We have to confirm what state you're in before taking a deposit."
        />
      )}
      {/* A location that is found takes the card above away. */}
      {isLocationAwaited ? (
        <Skeleton.Box height={96} />
      ) : (
        <Card>
          <CheckRow label={CONSENT} checked={hasAgreed} onChange={setHasAgreed} />
        </Card>
      )}
    </>
  )
}

function HoldWarning({ plan, limit, shortfall, wanted }: Deposit) {
  const warning = plan && limit && holdWarning(plan, { shortfall, wanted }, limit)
  if (!warning) return null
  return (
    <Card tone="sunken" gap="xs">
      <HStack gap="sm">
        <Icon name="clock" size={16} color="warning" />
        <Text variant="bodyMedium" style={{ flex: 1 }}>
          {warning.title}
        </Text>
      </HStack>
      <Text variant="caption" color="textSecondary">
        {warning.text}
      </Text>
    </Card>
  )
}

function PayWith({ account, hindrance, unreadAccounts, plan, setChooser }: Deposit) {
  if (unreadAccounts) return <Unread what="payment methods" read={unreadAccounts} />
  return (
    <ChoiceCard
      label="Pay with"
      value={account?.account_label ?? 'No payment method'}
      action="Change"
      caption={
        account && plan
          ? (hindrance?.mark ??
            `${formatFeePercentage(plan.feeRate)} fee · ${formatCurrency(plan.leftToday)} left today`)
          : undefined
      }
      onPress={() => setChooser('account')}
    />
  )
}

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
  const { billingAddress, addresses, unreadAddresses } = deposit.preflight
  if (unreadAddresses) return <Unread what="addresses" read={unreadAddresses} />
  const action = !billingAddress ? 'Add' : addresses.length > 1 ? 'Change' : undefined
  const { street, city, state, zip } = billingAddress ?? {}
  return (
    <ChoiceCard
      label="Billing address"
      value={billingAddress ? joined(street, city, state, zip) : 'Add the address on this account'}
      action={action}
      onPress={addresses.length > 0 ? () => deposit.setChooser('address') : onAddAddress}
    />
  )
}
