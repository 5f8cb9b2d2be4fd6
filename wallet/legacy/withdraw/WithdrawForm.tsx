/*
 * Turns a typed amount and a chosen bank into a withdrawal order and passes it to onTransact. On
 * each render the wallet's figures, the account and its restraints go into one state object, from
 * which withdrawRules derives the maximum, the limits card and the blocking messages. Pressing the
 * main button leads to one of three paths: verification of the account, the bank details form if
 * the account number is missing, or the order itself. The amount and the chosen account live here,
 * so they outlast a visit to the bank details.
 */
import type { CatalogItem, ItemOrder, PaymentAccount } from '@quorvex/api'
import { parseAmount } from '@quorvex/exchange/money'
import { errorMessage } from '@quorvex/frame/queries'
import { Announced } from '@quorvex/platform/Announced'
import { formatCurrency, useTransferItem, useWallet } from '@quorvex/wallet/core'
import { Button, Text, useTheme, View } from '@quorvex/wallet/kit'
import { useRestraints } from '@quorvex/wallet/money'
import { useState } from 'react'
import { AmountInput } from '../deposit/AmountInput'
import { useChosenAccount } from '../deposit/useChosenAccount'
import { LoadingError } from '../LoadingError'
import { BankDetails } from './BankDetails'
import { WithdrawLimitsCard } from './WithdrawLimitsCard'
import { WithdrawTo } from './WithdrawTo'
import {
  blockersOf,
  canDoInstant,
  createWithdrawalOrder,
  getEligibleWithdrawAccounts,
  withdrawalLimits,
} from './withdrawRules'

type WithdrawFormProps = {
  /** Called with the prepared order and the account that receives the money. */
  onTransact: (order: ItemOrder, accountId: string) => void
  /**
   * Leaves the whole withdrawal. Cancelling the bank details only returns to this form.
   */
  onCancel: () => void
  /**
   * Takes over when the chosen account has the status "verify". No order is created on that path.
   */
  onVerifyAccount?: (account: PaymentAccount) => void
  onAddAccount?: () => void
}

/** Asks for the amount of a withdrawal and the receiving bank. The checkout does the rest. */
export function WithdrawForm(props: WithdrawFormProps) {
  const { onTransact, onCancel, onVerifyAccount, onAddAccount } = props
  const wallet = useWallet()
  const { settings, balance, depositLimit, withdrawLimit: limits } = wallet
  // Until the settings have loaded, no account is offered.
  const eligible = settings ? getEligibleWithdrawAccounts(wallet.accounts) : []
  const [account, chooseAccount] = useChosenAccount(eligible)
  const restraints = useRestraints(account)
  const item = useTransferItem('instant_withdraw')
  // Kept as text, so that half-typed input stays as the player left it. The number is derived from
  // it on each render.
  const [typed, setTyped] = useState('1')
  const [error, setError] = useState<string>()
  const [isConfirming, setIsConfirming] = useState(false)

  // This return has to stay below the hooks, because React needs them to run in the same order on
  // each render.
  if (item.isPending) {
    return (
      <Text color="secondary" center style={{ padding: 24 }}>
        Loading withdrawal details...
      </Text>
    )
  }

  // Input that doesn't parse to a number counts as 0, which is below the minimum and so yields a
  // blocker instead of NaN in the comparisons.
  const amount = parseAmount(typed) || 0
  // Shared by blockersOf and withdrawalLimits, so that the messages, the maximum and the card rest
  // on the same figures.
  const state = { account, settings, balance, depositLimit, limits, restraints }
  const blockers = blockersOf(state, amount)
  const mustVerify = account?.status === 'verify'
  // An account that must be verified keeps the button enabled in spite of blockers, since the
  // button then leads to verification. With an amount of 0, for example, an active account is
  // stopped but one to verify is not. The item is required in both cases.
  const canContinue = item.data && account && (blockers.length === 0 || mustVerify)

  // The receiver is a parameter because, right after the bank details are saved, the account of
  // this render is still the one without them.
  const transact = (receiver: PaymentAccount) => {
    if (!item.data) return
    try {
      onTransact(createWithdrawalOrder(item.data, receiver, amount), receiver.account_id)
    } catch (failure) {
      // Reached when createWithdrawalOrder finds no lines in the order, or when onTransact itself
      // throws. The form stays open and shows the message.
      setError(
        errorMessage(
          failure,
          'Unable to start this withdrawal. Nothing has been taken from your balance.',
        ),
      )
    }
  }
  const continueToCheckout = () => {
    if (!account) return
    if (mustVerify && onVerifyAccount) return onVerifyAccount(account)
    // The button alone doesn't guarantee this, as it is also enabled for an account to verify that
    // has blockers.
    if (blockers.length > 0) return
    // The transfer needs the bank's account number.
    if (account.ach_detail?.masked_account_number) transact(account)
    else setIsConfirming(true)
  }

  // If the account is no longer there, the form is shown again instead of the bank details.
  if (isConfirming && account) {
    return (
      <BankDetails
        account={account}
        onCancel={() => setIsConfirming(false)}
        onSaved={confirmed => {
          // Selects the merged copy, so that a later press finds the masked number if the service
          // returned it, and goes straight to the order.
          chooseAccount(confirmed)
          setIsConfirming(false)
          transact(confirmed)
        }}
      />
    )
  }
  return (
    <View gap="md">
      <View gap="xs">
        <Text variant="h3" role="heading" aria-level={2}>
          Make a Withdrawal
        </Text>
        <Text color="secondary">Enter the amount you wish to withdraw below.</Text>
      </View>
      <View gap="xs">
        <Text variant="caption" color="tertiary" center>
          {`Minimum $1.00 / Maximum ${balance && limits ? formatCurrency(withdrawalLimits(state).most) : '—'}`}
        </Text>
        <AmountInput value={typed} placeholder="1" onChange={setTyped} />
      </View>
      {account && canDoInstant(account) && item.data && <Speed item={item.data} />}
      <WithdrawTo
        accounts={eligible}
        chosen={account}
        onChoose={chooseAccount}
        onAddAccount={onAddAccount}
      />
      {mustVerify && <VerifyNote />}
      {account && limits && (
        <WithdrawLimitsCard limits={limits} available={withdrawalLimits(state)} />
      )}
      {blockers.map(blocker => (
        <Text key={blocker} color="error">
          {blocker}
        </Text>
      ))}
      {item.isError && (
        <LoadingError
          text="Unable to load withdrawal information"
          onRetry={() => void item.refetch()}
        />
      )}
      {error && (
        <Announced urgent>
          <Text color="error">{error}</Text>
        </Announced>
      )}
      <View gap="sm" style={{ flexDirection: 'row' }}>
        <Button variant="outline" onPress={onCancel} style={{ flex: 1 }}>
          Cancel
        </Button>
        <Button disabled={!canContinue} onPress={continueToCheckout} style={{ flex: 3 }}>
          {mustVerify ? 'Verify & Continue' : 'Review Withdrawal'}
        </Button>
      </View>
    </View>
  )
}

/**
 * Purely informative: there is one speed, so nothing here can be pressed.
 */
function Speed({ item }: { item: CatalogItem }) {
  const { theme } = useTheme()
  // The fee is a fraction, so 0.015 is shown as "1.5% fee". A missing fee or one of 0 reads
  // "Free".
  const fee = item.processing_fee ?? 0
  return (
    <View gap="xs">
      <Text variant="label" color="secondary">
        Withdrawal Speed
      </Text>
      <View
        padding="md"
        rounded="md"
        style={{
          borderWidth: 2,
          borderColor: theme.colors.primary.default,
          backgroundColor: theme.colors.status.infoSubtle,
        }}
      >
        <Text semibold>⚡ Instant</Text>
        <Text variant="caption" color="secondary">
          {`${fee > 0 ? `${(fee * 100).toFixed(1)}% fee` : 'Free'} · arrives in minutes`}
        </Text>
      </View>
    </View>
  )
}

/**
 * The text quotes the title that the main button has for such an account, so the two must change
 * together.
 */
function VerifyNote() {
  const { theme } = useTheme()
  return (
    <View padding="md" rounded="md" style={{ backgroundColor: theme.colors.status.warningSubtle }}>
      <Text variant="caption">
        This account needs to be verified before you can withdraw. Tap "Verify & Continue" below to
        complete verification.
      </Text>
    </View>
  )
}
