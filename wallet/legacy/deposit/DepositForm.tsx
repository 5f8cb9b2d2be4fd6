/*
 * Gathers what a deposit needs and hands a prepared order to `onTransact`. On each render the
 * typed text becomes an amount, `blockersOf` lists what stands in its way, and `depositSplit`
 * divides it into an instant and a held part. The review button opens when the deposit item is
 * there, nothing blocks and the player has accepted a split, if there is one. `review` then builds
 * the order for the chosen account.
 */
import type { ItemOrder, PaymentAccount } from '@quorvex/api'
import { parseAmount } from '@quorvex/exchange/money'
import { errorMessage } from '@quorvex/frame/queries'
import { Announced } from '@quorvex/platform/Announced'
import { useTransferItem, useWallet } from '@quorvex/wallet/core'
import { Button, Text, useTheme, View } from '@quorvex/wallet/kit'
import { AccountTiles, CheckoutPayCard, depositSplit, useRestraints } from '@quorvex/wallet/money'
import { useState } from 'react'
import { LoadingError } from '../LoadingError'
import { AmountInput } from './AmountInput'
import { getEligibleAccounts } from './accountRules'
import { blockersOf, createDepositOrder, formatRange } from './depositRules'
import { LimitsCard } from './LimitsCard'
import { SplitNotice } from './SplitNotice'
import { useChosenAccount } from './useChosenAccount'

type DepositFormProps = {
  /** Called with the prepared order and the account that pays. */
  onTransact: (order: ItemOrder, accountId: string) => void
  onCancel: () => void
  onAddAccount?: () => void
}

/** Asks for the amount and the payment method of a deposit. The checkout does the rest. */
export function DepositForm({ onTransact, onCancel, onAddAccount }: DepositFormProps) {
  const { accounts, settings, depositLimit: limits } = useWallet()
  const eligible = getEligibleAccounts(accounts, settings)
  // `account` may be undefined, so `review` and the limits card check for it.
  const [account, chooseAccount] = useChosenAccount(eligible)
  const restraints = useRestraints(account)
  const item = useTransferItem('deposit')
  // A real starting value, not a placeholder: the rules are applied to 25 before the player types.
  const [typed, setTyped] = useState('25')
  // Consent to the split on the screen. It is withdrawn when the player edits the amount or picks
  // an account.
  const [isUnderstood, setIsUnderstood] = useState(false)
  const [error, setError] = useState<string>()

  // Comes after the hooks, which React needs on each render. Only a pending item replaces the
  // form; a failed one leaves it in place with a button to try again.
  if (item.isPending) {
    return (
      <Text color="secondary" center style={{ padding: 24 }}>
        Loading deposit details...
      </Text>
    )
  }

  // Text that gives no number, such as an empty input, counts as 0, so the rules below can
  // calculate with it.
  const amount = parseAmount(typed) || 0
  const blockers = blockersOf({ account, settings, limits, restraints, amount })
  const { instant, held } = depositSplit(amount, 0, limits)
  // Missing limits count as no hold, which also hides the note about it.
  const holdDays = limits?.hold_days ?? 0
  // Waits until nothing blocks, so that the player isn't asked to accept a split of an amount that
  // can't be deposited anyway.
  const isSplit = blockers.length === 0 && held > 0
  // If 40 of the amount is held, `isUnderstood` must be true. If 0 is held, it doesn't matter.
  const canReview = item.data && blockers.length === 0 && (!isSplit || isUnderstood)

  const review = () => {
    if (!item.data || !account) return
    // Covers building the order and an error that `onTransact` throws directly. A promise from it
    // isn't awaited, so its rejection wouldn't be shown here.
    try {
      onTransact(createDepositOrder(item.data, account, amount), account.account_id)
    } catch (failure) {
      setError(errorMessage(failure, 'Unable to start this deposit. Nothing has been charged.'))
    }
  }
  return (
    <View gap="md">
      <View gap="xs">
        <Text variant="h3" role="heading" aria-level={2}>
          Make a Deposit
        </Text>
        <Text color="secondary">Enter the amount you wish to deposit below.</Text>
      </View>
      <View gap="xs">
        <Text variant="caption" color="tertiary" center>
          {formatRange(limits, account)}
        </Text>
        <AmountInput
          value={typed}
          onChange={text => {
            setTyped(text)
            // The held part depends on the amount, so consent to the old split doesn't carry over.
            setIsUnderstood(false)
          }}
        />
      </View>
      {holdDays > 0 && <HoldNote days={holdDays} />}
      <PayWith
        accounts={eligible}
        chosen={account}
        onChoose={picked => {
          chooseAccount(picked)
          // Asks again here too, although the split is calculated from the amount and the limits
          // alone.
          setIsUnderstood(false)
        }}
        onAddAccount={onAddAccount}
      />
      {account && limits && <LimitsCard limits={limits} account={account} />}
      {isSplit && (
        <SplitNotice
          instant={instant}
          held={held}
          holdDays={holdDays}
          isUnderstood={isUnderstood}
          onChange={setIsUnderstood}
        />
      )}
      {blockers.map(blocker => (
        <Text key={blocker} color="error">
          {blocker}
        </Text>
      ))}
      {item.isError && <LoadingError onRetry={() => void item.refetch()} />}
      {error && (
        <Announced urgent>
          <Text color="error">{error}</Text>
        </Announced>
      )}
      <View gap="sm" style={{ flexDirection: 'row' }}>
        <Button variant="outline" onPress={onCancel} style={{ flex: 1 }}>
          Cancel
        </Button>
        <Button disabled={!canReview} onPress={review} style={{ flex: 3 }}>
          Review Deposit
        </Button>
      </View>
    </View>
  )
}

/**
 * Rendered for a positive number of days only, so it needs no case for 0.
 */
function HoldNote({ days }: { days: number }) {
  const { theme } = useTheme()
  return (
    <View
      padding="sm"
      gap="sm"
      rounded="md"
      style={{ flexDirection: 'row', backgroundColor: theme.colors.status.warningSubtle }}
    >
      <Text>⏳</Text>
      <Text variant="caption" style={{ flex: 1 }}>
        {`All deposits are held for ${days} days before they are eligible for withdrawal`}
      </Text>
    </View>
  )
}

type PayWithProps = {
  accounts: PaymentAccount[]
  chosen?: PaymentAccount
  onChoose: (account: PaymentAccount) => void
  onAddAccount?: () => void
}

/**
 * The choice lives in `DepositForm`: a press is just reported through `onChoose`. The chosen card
 * is found by id, not by object, so it stays marked if the accounts are loaded again as new
 * objects. Without accounts, a text takes the place of the tiles, with an add button if
 * `onAddAccount` is given.
 */
function PayWith({ accounts, chosen, onChoose, onAddAccount }: PayWithProps) {
  return (
    <View gap="xs">
      <Text variant="label" color="secondary">
        Pay With
      </Text>
      {accounts.length > 0 ? (
        <AccountTiles label="Pay With" onAddAccount={onAddAccount}>
          {accounts.map(account => (
            <CheckoutPayCard
              key={account.account_id}
              account={account}
              isSelected={account.account_id === chosen?.account_id}
              onPress={() => onChoose(account)}
            />
          ))}
        </AccountTiles>
      ) : (
        <>
          <Text color="secondary">No eligible accounts. Add a payment method to get started.</Text>
          {onAddAccount && (
            <Button size="sm" onPress={onAddAccount}>
              Add Account
            </Button>
          )}
        </>
      )}
    </View>
  )
}
