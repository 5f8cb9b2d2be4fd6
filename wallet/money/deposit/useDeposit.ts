import { cleanAmountInput } from '@quorvex/exchange/money'
import { useWalletAccounts } from '@quorvex/frame/player'
import { limitDigits } from '@quorvex/ui'
import { useDepositLimit } from '@quorvex/wallet/core'
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import { useRestraints } from '../methods/restraints/queries'
import { pickAccount } from '../rules/accounts'
import { calculateActualSplit } from '../rules/walletMoney'
import { runOrder } from '../transfers/runOrder'
import { makeDepositOrder } from '../transfers/transferOrders'
import { useCheckoutPreflight } from '../transfers/useCheckoutPreflight'
import { useTransfer } from '../transfers/useTransfer'
import { type DepositPlan, depositAccounts, initialAmount, planDeposit } from './depositRules'

const MIN_CODE_LENGTH = 3
const MAX_CODE_LENGTH = 4

export type Deposit = ReturnType<typeof useDeposit>

/** The state of the deposit form, and the payment itself. */
export function useDeposit(visible: boolean, shortfall: number) {
  const accountsQuery = useWalletAccounts()
  const accounts = depositAccounts(accountsQuery.data ?? [])
  const [pickedId, setPickedId] = useState<string>()
  const account = pickAccount(accounts, pickedId)
  const preflight = useCheckoutPreflight(visible, 'deposit', account)
  const restraints = useRestraints(account, visible)
  const limits = useDepositLimit()
  const limit = limits.data

  const [typed, setTyped] = useState('')
  const [code, setCode] = useState('')
  const [hasAgreed, setHasAgreed] = useState(false)
  const [chooser, setChooser] = useState<'account' | 'address'>()
  /** The plan at the moment of the press. Later updates must not change what the player has agreed to. */
  const [sent, setSent] = useState<DepositPlan>()
  const transfer = useTransfer('That deposit could not be started.')
  /** How the deposit was really split, worked out from the first limits that are fetched after it. */
  const [actualSplit, setActualSplit] = useState<ReturnType<typeof calculateActualSplit>>()
  const { stage } = transfer
  const isDone = stage.at === 'result' && stage.end.kind === 'done'
  if (isDone && sent && limit && !actualSplit)
    setActualSplit(calculateActualSplit(sent.split, sent.limit, limit))

  const resetForm = useEffectEvent(() => {
    setTyped(String(initialAmount(shortfall)))
    setCode('')
    setHasAgreed(false)
    setChooser(undefined)
    transfer.backToForm()
  })
  // A layout effect, because the sheet would otherwise show the result of the last deposit for a moment.
  useLayoutEffect(() => {
    if (visible) resetForm()
  }, [visible])

  const plan =
    accountsQuery.data && limit && planDeposit(typed, limit, restraints, account, preflight.item)
  const refetchLimits = useEffectEvent(() => void limits.refetch())
  const amountOverLimit = plan && plan.amount > plan.leftToday ? plan.amount : undefined
  // Each deposit counts towards the limit for 24 hours, so more may be allowed since the limits were fetched.
  useEffect(() => {
    if (visible && amountOverLimit) refetchLimits()
  }, [visible, amountOverLimit])

  const canPay =
    plan !== undefined &&
    plan.amount > 0 &&
    !plan.problem &&
    !preflight.missing &&
    (!preflight.requires.cvv || code.length >= MIN_CODE_LENGTH) &&
    hasAgreed

  const pay = async () => {
    if (!plan || !account) return
    setSent(plan)
    setActualSplit(undefined)
    await transfer.send(async sender => {
      await preflight.refetchMissingItem()
      const { order, item } = await makeDepositOrder(plan.amount, account, plan.split.charged)
      return runOrder(
        {
          order,
          item,
          account,
          billingAddressId: preflight.billingAddress?.player_address_id,
          location: preflight.location,
          cvv: preflight.requires.cvv ? code : undefined,
        },
        sender,
      )
    })
  }

  return {
    shortfall,
    accounts,
    pendingAccounts: accountsQuery.data ? undefined : accountsQuery,
    account,
    pickAccount: (accountId: string) => {
      setPickedId(accountId)
      // The security code belongs to the previous card.
      setCode('')
    },
    preflight,
    limit,
    limits,
    typed,
    setTyped: (text: string) => setTyped(cleanAmountInput(text)),
    code,
    setCode: (text: string, caret?: number) => setCode(limitDigits(text, MAX_CODE_LENGTH, caret)),
    hasAgreed,
    setHasAgreed,
    chooser,
    setChooser,
    plan,
    canPay,
    pay,
    sent,
    actualSplit,
    transfer,
  }
}
