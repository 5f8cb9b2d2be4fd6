/*
 * Takes the player from a prepared order to a finished payment. It loads the order's items, works
 * out which accounts may pay for them, and recalculates the fee for the chosen account. Blockers
 * and consents then decide whether the pay button works. After that, the stage from usePayment
 * decides what is shown: the form, a progress text, the provider's web page or the result. Choices
 * made in the form live in local state, and everything that depends on them is derived again on
 * each render.
 */
import {
  type ItemOrder,
  type PaymentTransaction,
  type PlayerAddress,
  WalletApi,
} from '@quorvex/api'
import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import { Announced } from '@quorvex/platform/Announced'
import { limitDigits } from '@quorvex/ui'
import { codeLength, formatCurrency, isLinkedBank, methodOf, useWallet } from '@quorvex/wallet/core'
import { Button, Text, TextInput, useTheme, View } from '@quorvex/wallet/kit'
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { ScrollView } from 'react-native'
import { RedirectWebView } from '../methods/provider/RedirectWebView'
import { useRestraints } from '../methods/restraints/queries'
import type { CheckoutLocation } from '../transfers/requirements'
import { AccountSection } from './AccountSection'
import { AddressSection } from './AddressSection'
import { CheckoutOutcome } from './CheckoutOutcome'
import { ChargebackPolicy, Consent } from './Consents'
import {
  checkoutBlockers,
  combineItems,
  filterPurchaseAccounts,
  needsChargebackPolicy,
  recalcFees,
} from './checkoutRules'
import { useCheckoutLocation } from './useCheckoutLocation'
import { usePayment } from './usePayment'

type CheckoutProps = {
  /** Created by the previous screen. The checkout replaces its fee, which depends on the account. */
  itemOrder: ItemOrder
  /**
   * The account to start with. If it is left out, the default account is chosen, or else the first
   * one that may pay.
   */
  accountId?: string
  /** Called when the player closes the result. Both are undefined if the service never reported them. */
  onComplete: (order?: ItemOrder, transaction?: PaymentTransaction) => void
  onCancel: () => void
  onAddAccount?: () => void
  resolveLocation?: () => Promise<CheckoutLocation | undefined>
}

export function Checkout({
  itemOrder,
  accountId,
  onComplete,
  onCancel,
  onAddAccount,
  resolveLocation,
}: CheckoutProps) {
  const { accounts, addresses, depositLimit } = useWallet()
  const { isDark } = useTheme()
  const items = useItems(itemOrder)
  const { stage, pay, cancel } = usePayment(onCancel)
  const location = useCheckoutLocation(resolveLocation)
  // The requested account and one picked later share this state, so the same eligibility check
  // applies to both.
  const [pickedId, setPickedId] = useState(accountId)
  // Stays undefined until the player picks an address, which lets the chosen account's default
  // address apply.
  const [pickedAddress, setPickedAddress] = useState<PlayerAddress>()
  const [code, setCode] = useState('')
  const [hasConsented, setHasConsented] = useState(false)
  const [hasAcceptedPolicy, setHasAcceptedPolicy] = useState(false)

  const catalogue = items.data ?? []
  // Which accounts may pay depends on the items, so none are offered until these have loaded. If
  // loading fails, the list stays empty, no account is chosen and nothing can be paid.
  const eligible = items.data ? filterPurchaseAccounts(accounts, catalogue) : []
  // If the requested account can't pay for this order, don't choose another one for the player.
  const account = pickedId
    ? eligible.find(({ account_id }) => account_id === pickedId)
    : (eligible.find(({ default_account }) => default_account) ?? eligible[0])
  const restraints = useRestraints(account)

  // All hooks are called above this line, because React needs the same hooks on every render. A
  // failed load is no longer pending, so it passes on to the form, which shows the error and a
  // retry.
  if (items.isPending) return <Progress text="Loading checkout..." />
  if (stage.at === 'processing') return <Progress text="Processing your order..." />
  if (stage.at === 'redirect') {
    // The payer comes from the transaction that is under way, not from the selection in the form,
    // and is looked up among all accounts rather than just the eligible ones.
    const payer = accounts.find(({ account_id }) => account_id === stage.transaction.account_id)
    const provider = methodOf(payer)?.provider
    return (
      <RedirectWebView
        visible
        url={stage.url}
        title={provider ? `Finish with ${provider.name}` : 'Complete Your Transaction'}
        subtitle="Checking transaction status..."
        onCancel={() => void cancel(stage.transaction)}
      />
    )
  }
  if (stage.at === 'result') {
    const { transaction, order } = stage
    const close = () => onComplete(order, transaction)
    return <CheckoutOutcome transaction={transaction} onClose={close} />
  }

  // The total on screen, the blockers and the payment all use this recalculated order, so the
  // player pays the amount that was shown. Without an account there is no rate to apply, and the
  // order keeps the figures it came with.
  const order = account ? recalcFees(itemOrder, catalogue, account) : itemOrder
  // An address picked by hand comes first, then the account's default. If that default isn't among
  // the player's addresses, the address stays undefined.
  const address =
    pickedAddress ??
    addresses.find(
      ({ player_address_id }) => player_address_id === account?.default_billing_address_id,
    )
  // If the method is unknown or doesn't say, an address is asked for.
  const { needsAddress = true, needsCvv, provider } = methodOf(account) ?? {}
  const isPaidAtBank = account !== undefined && isLinkedBank(account)
  const hasPolicy = needsChargebackPolicy(catalogue)
  // Each text returned here is listed in the form and also serves as its React key, so no two may
  // be the same.
  const blockers = checkoutBlockers({
    order,
    items: catalogue,
    account,
    billingAddressId: address?.player_address_id,
    code,
    location,
    restraints,
    depositLimit,
  })
  const item = combineItems(catalogue)
  // The chargeback policy only counts if the items call for it. Its checkbox is hidden otherwise,
  // and requiring it then would block the button for good.
  const canPay = item && blockers.length === 0 && hasConsented && (!hasPolicy || hasAcceptedPolicy)
  const total = formatCurrency(order.total_amount ?? 0)

  const send = () => {
    // Repeats the condition of the button and also tells TypeScript that the item and the account
    // exist.
    if (!canPay || !account) return
    void pay({
      order,
      item,
      account,
      billingAddressId: address?.player_address_id,
      location,
      cvv: needsCvv ? code : undefined,
    })
  }
  // The buttons sit outside the scroll view, so they stay in sight however long the form gets.
  // Taps on controls in the form work while the keyboard is open, without a first tap to close it.
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ gap: 16, padding: 16 }}
      >
        <Total order={order} />
        <AccountSection
          accounts={eligible}
          chosen={account}
          onChoose={({ account_id }) => {
            setPickedId(account_id)
            // A picked address takes precedence over the account's default, so keeping it would
            // carry the old account's address over to the new one.
            setPickedAddress(undefined)
            // The security code belongs to the previous card and must not be sent with another.
            setCode('')
          }}
          onAddAccount={onAddAccount}
        />
        {account && needsCvv && (
          <CodeField brand={account.card_detail?.card_brand} value={code} onChange={setCode} />
        )}
        {account && needsAddress && (
          <AddressSection
            address={address}
            onChoose={chosen => {
              // Updates the form at once, without waiting for the request below.
              setPickedAddress(chosen)
              // This saves the address for later orders, so an error doesn't matter. This order contains it.
              WalletApi.updateAccountDefaultAddress(
                account.account_id,
                chosen.player_address_id,
              ).catch(() => undefined)
            }}
          />
        )}
        {isPaidAtBank && (
          <Text color="secondary">
            You'll be redirected to your bank to complete this securely.
          </Text>
        )}
        {provider && (
          // The provider's colour is too dark to read in dark mode.
          <Text color="secondary" style={!isDark && { color: provider.color }}>
            {`You'll be redirected to ${provider.name} to complete this transaction.`}
          </Text>
        )}
        {blockers.map(blocker => (
          <Text key={blocker} color="error">
            {blocker}
          </Text>
        ))}
        {items.isError && (
          <View gap="xs">
            <Announced urgent>
              <Text color="error">Unable to load checkout details</Text>
            </Announced>
            <Button variant="outline" size="sm" onPress={() => void items.refetch()}>
              Try again
            </Button>
          </View>
        )}
        {stage.error && (
          <Announced urgent>
            <Text color="error">{stage.error}</Text>
          </Announced>
        )}
        <Consent checked={hasConsented} onChange={setHasConsented} />
      </ScrollView>
      <View gap="sm" padding="md">
        {hasPolicy && (
          <ChargebackPolicy checked={hasAcceptedPolicy} onChange={setHasAcceptedPolicy} />
        )}
        <View gap="sm" style={{ flexDirection: 'row' }}>
          <Button variant="outline" onPress={onCancel} style={{ flex: 1 }}>
            Cancel
          </Button>
          <Button
            disabled={!canPay}
            onPress={send}
            style={[
              { flex: 3 },
              provider && { backgroundColor: provider.color },
              !canPay && { opacity: 0.4 },
            ]}
          >
            {provider ? `Pay with ${provider.name}` : isPaidAtBank ? 'Continue' : `Pay ${total}`}
          </Button>
        </View>
      </View>
    </AboveKeyboard>
  )
}

function useItems({ items }: ItemOrder) {
  // The ids are part of the query key, so orders with different items never share a cached result.
  const ids = items.map(({ item_id }) => item_id)
  return useQuery({
    queryKey: ['wallet', 'items', ...ids],
    queryFn: async () => (await WalletApi.getItemsByIds(ids)).items ?? [],
    // No toast when it fails: the checkout shows the error itself.
    meta: { silent: true },
  })
}

function Progress({ text }: { text: string }) {
  return (
    <Announced>
      <Text color="secondary" center style={{ padding: 48 }}>
        {text}
      </Text>
    </Announced>
  )
}

function Total({ order }: { order: ItemOrder }) {
  // A missing fee counts as 0, and the fee is then left out of the line. With an amount of 100 and
  // a fee of 4.5, the line names both and the heading shows the order's own total of 104.5.
  const fee = order.fee_1_amount ?? 0
  const subtotal = `${order.description || 'Subtotal'} ${formatCurrency(order.amount ?? 0)}`
  return (
    <View style={{ alignItems: 'center' }}>
      <Text variant="caption" color="tertiary">
        Total
      </Text>
      <Text variant="h1">{formatCurrency(order.total_amount ?? 0)}</Text>
      <Text color="secondary">
        {fee > 0 ? `${subtotal} · Fee ${formatCurrency(fee)}` : subtotal}
      </Text>
    </View>
  )
}

type CodeFieldProps = { brand?: string; value: string; onChange: (code: string) => void }

function CodeField({ brand = '', value, onChange }: CodeFieldProps) {
  // The label, the placeholder and the input limit all use this one number, so they agree for each
  // card brand.
  const digits = codeLength(brand)
  return (
    <TextInput
      label={`CVV (${digits} digits)`}
      placeholder={'0'.repeat(digits)}
      keyboardType="number-pad"
      autoComplete="cc-csc"
      textContentType="creditCardSecurityCode"
      secureTextEntry
      value={value}
      onChangeText={(text, caret) => onChange(limitDigits(text, digits, caret))}
      fullWidth
    />
  )
}
