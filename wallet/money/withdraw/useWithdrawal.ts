import type { PaymentAccount } from '@quorvex/api'
import { amountText } from '@quorvex/exchange/money'
import { payFrom } from '@quorvex/exchange/payments'
import { useWalletAccounts } from '@quorvex/frame/player'
import { useWithdrawLimit } from '@quorvex/wallet/core'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import { hasTrouble, useWalletMoney } from '../home/useWalletMoney'
import { useRestraints } from '../methods/restraints/queries'
import { pickAccount } from '../rules/accounts'
import { runOrder } from '../transfers/runOrder'
import { makeWithdrawOrder } from '../transfers/transferOrders'
import { useCheckoutPreflight } from '../transfers/useCheckoutPreflight'
import { useSettledTransfer } from '../transfers/useSettledTransfer'
import { useTransfer } from '../transfers/useTransfer'
import { useCheck } from './useCheck'
import { lacksNumber, planWithdrawal, sortAccounts, type WithdrawPlan } from './withdrawRules'

export type Withdrawal = ReturnType<typeof useWithdrawal>

/** What the player confirms with the PIN. */
export type SentWithdrawal = WithdrawPlan & { account: PaymentAccount; bank: string }

type WithdrawalOptions = { visible: boolean; onWithdrawn?: (amount: number) => void }

export function useWithdrawal({ visible, onWithdrawn }: WithdrawalOptions) {
  const queryClient = useQueryClient()
  const accounts = useWalletAccounts()
  const { receiving, depositOnly } = sortAccounts(accounts.data ?? [])
  const [pickedId, setPickedId] = useState<string>()
  const account = pickAccount(receiving, pickedId)
  const isNumberNeeded = account !== undefined && lacksNumber(account)
  const preflight = useCheckoutPreflight(visible, 'instant_withdraw', account)
  const { hindrance } = useRestraints(account, visible)
  const { money, lastMoney, clearsBy, ...reading } = useWalletMoney()
  const limits = useWithdrawLimit()
  const reads = [...reading.reads, limits]
  const isKnown = money !== undefined && limits.data !== undefined && !hasTrouble(limits)
  /** Only what is known opens the form; from then on it stays, with what is typed in it. */
  const [isOpen, setIsOpen] = useState(false)
  if (visible && isKnown && !isOpen) setIsOpen(true)

  const [typed, setTyped] = useState('')
  const [panel, setPanel] = useState<'pin' | 'clearing' | 'numbers'>()
  /** As it stood at the press: what arrives later must not change what the PIN confirms. */
  const [sent, setSent] = useState<SentWithdrawal>()
  const transfer = useSettledTransfer(
    useTransfer({
      name: 'withdrawal',
      isShown: visible,
      fallbackError: 'That withdrawal could not be started. Confirm your PIN and try again.',
    }),
  )

  const check = useCheck(reads)

  const startOver = useEffectEvent(() => {
    if (transfer.isUnderWay) return
    setTyped('')
    check.drop()
    setPanel(undefined)
    setIsOpen(isKnown)
    transfer.backToForm()
  })
  // Before the sheet is seen: it would show how the last withdrawal ended.
  useLayoutEffect(() => {
    if (visible) startOver()
  }, [visible])

  const plan =
    isOpen && lastMoney && limits.data
      ? planWithdrawal(typed, lastMoney, limits.data, account, preflight.item)
      : undefined

  // The money can leave meanwhile: the form says how much can still go, before a PIN is typed for nothing.
  if (panel === 'pin' && plan && !plan.canSend) setPanel(undefined)

  const canSend =
    Boolean(plan?.canSend) && !preflight.missing && !isNumberNeeded && hindrance === undefined
  const askPin = useEffectEvent(() => {
    check.drop()
    if (!canSend || !plan || !account) return
    setSent({ ...plan, account, bank: account.account_label || 'your bank' })
    setPanel('pin')
  })
  useEffect(() => {
    if (check.state === 'passed') askPin()
  }, [check.state])

  const send = async ({ amount, total, account }: SentWithdrawal) => {
    setPanel(undefined)
    await transfer.send(async sending => {
      const { order, item } = await makeWithdrawOrder(amount, account, total)
      // Nobody withdraws it again while the balance is read anew.
      const giveBack = await payFrom(queryClient, { paidFrom: 'cash', amount: total })
      const result = await runOrder(
        {
          order,
          item,
          account,
          billingAddressId: preflight.billingAddress?.player_address_id,
          location: preflight.location,
        },
        sending,
      )
      if (result.kind === 'failed' || result.kind === 'kept back') giveBack()
      if (result.kind === 'done') onWithdrawn?.(amount)
      return result
    })
  }

  return {
    receiving,
    depositOnly,
    account,
    pickNext: () => {
      const place = receiving.findIndex(({ account_id }) => account_id === account?.account_id)
      check.drop()
      setPickedId(receiving[(place + 1) % receiving.length]?.account_id)
    },
    preflight,
    money: lastMoney,
    /** What can be withdrawn now: absent while nobody knows. */
    withdrawable: isKnown ? money.withdrawable : undefined,
    clearsBy,
    weeklyLimit: limits.data?.withdraws_per_week ?? 0,
    isReading: !reads.some(read => read.isError) && (!isOpen || accounts.isPending),
    hasRead: accounts.data !== undefined && plan !== undefined,
    readAgain: () => {
      reading.readAgain()
      void limits.refetch()
      void accounts.refetch()
    },
    typed,
    setTyped: (text: string) => {
      check.drop()
      setTyped(amountText(text))
    },
    plan,
    isNumberNeeded,
    hindrance,
    canSend,
    isChecking: check.state === 'reading',
    /** The amount could not be checked at the last press. */
    isUnchecked: check.state === 'failed',
    panel,
    setPanel,
    withdraw: check.begin,
    sent,
    send,
    transfer,
  }
}
