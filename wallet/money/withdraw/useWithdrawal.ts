/*
 * Holds the state of the withdrawal sheet and joins it with the wallet's money, limits, accounts
 * and restraints. The typed text and those reads give a new plan on each render. askPin freezes
 * that plan together with its account, and send turns the frozen copy into an order once the PIN
 * is confirmed. The hook stays mounted while the sheet is closed, so opening has to reset what the
 * last visit left behind.
 */
import type { PaymentAccount } from '@quorvex/api'
import { cleanAmountInput } from '@quorvex/exchange/money'
import { hasPassed, useNow } from '@quorvex/frame/dates'
import { useWalletAccounts } from '@quorvex/frame/player'
import { useTransactions, useWithdrawLimit } from '@quorvex/wallet/core'
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import { useWalletMoney } from '../home/useWalletMoney'
import { useRestraints } from '../methods/restraints/queries'
import { pickAccount } from '../rules/accounts'
import { allDepositsClearAt, nextWithdrawalAt } from '../rules/transferTimes'
import { runOrder } from '../transfers/runOrder'
import { makeWithdrawOrder } from '../transfers/transferOrders'
import { useCheckoutPreflight } from '../transfers/useCheckoutPreflight'
import { useTransfer } from '../transfers/useTransfer'
import { groupAccounts, planWithdrawal, type WithdrawPlan } from './withdrawRules'

/**
 * Derived from the hook, so a value added to its result reaches the sheet and form without a
 * second declaration.
 */
export type Withdrawal = ReturnType<typeof useWithdrawal>

/** The withdrawal that the player confirms with the PIN. */
export type SentWithdrawal = WithdrawPlan & { account: PaymentAccount; bank: string }

export function useWithdrawal(visible: boolean) {
  const accounts = useWalletAccounts()
  // Accounts that haven't loaded count as an empty list here. Check accounts.data before
  // concluding that the player has no bank.
  const { receiving, depositOnly } = groupAccounts(accounts.data ?? [])
  const [pickedId, setPickedId] = useState<string>()
  const account = pickAccount(receiving, pickedId)
  const preflight = useCheckoutPreflight(visible, 'instant_withdraw', account)
  const { money, depositLimit, ...moneyQuery } = useWalletMoney()
  const limits = useWithdrawLimit()
  const { transactions } = useTransactions()
  const restraints = useRestraints(account, visible)

  const [typed, setTyped] = useState('')
  const [panel, setPanel] = useState<'pin' | 'clearing'>()
  /** The plan at the moment of the press. Later updates must not change what the player confirms. */
  const [sent, setSent] = useState<SentWithdrawal>()
  const transfer = useTransfer(
    'That withdrawal could not be started. Confirm your PIN and try again.',
  )

  // Leaves the picked account and the sent withdrawal as they are. The sent one has no effect
  // until askPin replaces it, because the panel and the transfer stage are reset.
  const resetForm = useEffectEvent(() => {
    setTyped('')
    setPanel(undefined)
    transfer.backToForm()
  })
  // A layout effect, because the sheet would otherwise show the result of the last withdrawal for a moment.
  useLayoutEffect(() => {
    if (visible) resetForm()
  }, [visible])

  // There is no plan until both the money and the limits are loaded. A missing account still gives
  // a plan, but one that can't be sent.
  const plan =
    money &&
    limits.data &&
    planWithdrawal(typed, money, limits.data, restraints, account, preflight.item)

  const nextWithdrawal = limits.data && nextWithdrawalAt(transactions, limits.data)
  const canWithdrawAgain = hasPassed(nextWithdrawal, useNow(nextWithdrawal))
  // The loaded limits still report the weekly limit although the waiting time is over. Reading
  // them again lets an open sheet move on by itself.
  const isWeekOver = plan?.allowance.limitedBy === 'weekly' && canWithdrawAgain
  const refetchLimits = useEffectEvent(() => void limits.refetch())
  useEffect(() => {
    if (visible && isWeekOver) refetchLimits()
  }, [visible, isWeekOver])

  // If the withdrawal has become impossible, close the PIN form. The main form shows the reason.
  if (panel === 'pin' && plan && !plan.canSend) setPanel(undefined)

  // Takes its amount, total and account from the frozen withdrawal; the account here shadows the
  // currently picked one. The panel is cleared first, so a return to the form doesn't land on the
  // PIN again.
  const send = async ({ amount, total, account }: SentWithdrawal) => {
    setPanel(undefined)
    await transfer.send(async sender => {
      // Has to come before the order is made, so that an item that was missing is asked for first.
      await preflight.refetchMissingItem()
      const { order, item } = await makeWithdrawOrder(amount, account, total)
      return runOrder(
        {
          order,
          item,
          account,
          billingAddressId: preflight.billingAddress?.player_address_id,
          location: preflight.location,
        },
        sender,
      )
    })
  }

  return {
    accounts,
    receiving,
    depositOnly,
    account,
    // Goes round the receiving accounts: from the last of three, index 2, (2 + 1) % 3 leads back
    // to the first. An account that isn't found has index -1 and also leads to the first.
    pickNextAccount: () => {
      const index = receiving.findIndex(({ account_id }) => account_id === account?.account_id)
      setPickedId(receiving[(index + 1) % receiving.length]?.account_id)
    },
    preflight,
    money,
    clearsAt: allDepositsClearAt(transactions, depositLimit),
    weeklyLimit: limits.data?.withdraws_per_week ?? 0,
    /** When the player can withdraw again after reaching the weekly limit. */
    nextWithdrawal: canWithdrawAgain ? undefined : nextWithdrawal,
    hasFailed: moneyQuery.hasFailed || limits.isLoadingError || accounts.isLoadingError,
    refetch: () => Promise.all([moneyQuery.refetch(), limits.refetch(), accounts.refetch()]),
    typed,
    // Text from the field and from the form's correction on blur both pass through this cleaning.
    setTyped: (text: string) => setTyped(cleanAmountInput(text)),
    plan,
    canSend: Boolean(plan?.canSend) && !preflight.missing,
    panel,
    setPanel,
    // Copies the plan, so that new balances or limits can't alter the amount while the PIN is
    // typed. If the live plan stops being possible meanwhile, the PIN panel closes.
    askPin: () => {
      if (!plan || !account) return
      setSent({ ...plan, account, bank: account.account_label || 'your bank' })
      setPanel('pin')
    },
    sent,
    send,
    transfer,
  }
}
