import { APIOverrides } from '@quorvex/api'
import { amountText, toCents } from '@quorvex/exchange/money'
import { useSideAnswer } from '@quorvex/frame'
import type { Want } from '@quorvex/frame/player'
import { useBalance, useWalletAccounts, useWalletHandoff } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { useDepositLimit, useWalletActivity } from '@quorvex/wallet/core'
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import { useRestraints } from '../methods/restraints/queries'
import { pickAccount } from '../rules/accounts'
import { readNumber } from '../rules/amounts'
import { creditedOf, depositSplit } from '../rules/walletMoney'
import { runOrder } from '../transfers/runOrder'
import { makeDepositOrder } from '../transfers/transferOrders'
import { useCheckoutPreflight } from '../transfers/useCheckoutPreflight'
import { useChoiceFor } from '../transfers/useChoiceFor'
import { useNewcomer } from '../transfers/useNewcomer'
import { useSettledTransfer } from '../transfers/useSettledTransfer'
import { useTransfer } from '../transfers/useTransfer'
import { type DepositPlan, depositAccounts, planDeposit, startAmount } from './depositRules'

const SHORTEST_CODE = 3
const LONGEST_CODE = 4

const SPLIT_CHANGED =
  'How much of it you can trade with right away has changed. Check it, then try again.'

const SPLIT_UNREAD =
  'We couldn’t check how much of it you can trade with right away. Nothing was charged.'

export type Deposit = ReturnType<typeof useDeposit>

type DepositOptions = {
  visible: boolean
  isResumed?: boolean
  typedBefore?: string
  shortfall: number
  wanted: Want
  onDeposited?: (amount: number) => void
}

/** What the player has filled in, what follows from it, and the payment itself. */
export function useDeposit({
  visible,
  isResumed = false,
  typedBefore = '',
  shortfall: shortfallAtFirst,
  wanted,
  onDeposited,
}: DepositOptions) {
  const { playerId } = useApi()
  const shortfall = useShortfall(shortfallAtFirst)
  const known = useWalletAccounts()
  const accounts = depositAccounts(known.data ?? [])
  const [pickedId, setPickedId] = useState<string>()
  const newAccount = useNewcomer(accounts.map(({ account_id }) => account_id))
  const account = pickAccount(accounts, newAccount.id ?? pickedId)
  const preflight = useCheckoutPreflight(visible, 'deposit', account)
  const unlawful = preflight.location?.unlawful
  const limits = useDepositLimit()
  // What could not be read anew promises nothing.
  const limit = limits.isError ? undefined : limits.data
  const restraints = useRestraints(account, visible)
  const left = useSideAnswer(useWalletActivity(), visible)

  const [typed, setTyped] = useState(typedBefore)
  const [code = '', setCode] = useChoiceFor<string>(account?.account_id)
  const [hasAgreed = false, setHasAgreed] = useChoiceFor<boolean>(account?.account_id)
  const [chooser, setChooser] = useState<'account' | 'address'>()
  /** As it stood at the press: what arrives later must not change what was agreed to. */
  const [sent, setSent] = useState<DepositPlan>()
  const transfer = useSettledTransfer(
    useTransfer({
      name: 'deposit',
      isShown: visible,
      fallbackError: 'That deposit could not be started.',
    }),
  )

  const startOver = useEffectEvent(() => {
    if (transfer.isUnderWay) return
    if (!isResumed) setTyped(String(startAmount(shortfall)))
    setCode('')
    setHasAgreed(false)
    setChooser(undefined)
    transfer.backToForm()
  })
  // Before the sheet is seen: it would show how the last deposit ended.
  useLayoutEffect(() => {
    if (visible) startOver()
  }, [visible])

  const keepForLater = useEffectEvent(() => {
    const { at } = transfer.stage
    // What was sent is not typed in once more: the wallet leads back to it, or tells how it ended.
    const isUnsent = (visible || isResumed) && (at === 'form' || at === 'working')
    if (isUnsent) useWalletHandoff.getState().set({ brokenOff: { playerId, typed } })
  })
  useEffect(() => APIOverrides.onSessionEnd(() => keepForLater()), [])

  const plan = known.data && limit && planDeposit(typed, limit, account, preflight.item, restraints)
  const canPay =
    plan !== undefined &&
    plan.amount > 0 &&
    !plan.problem &&
    !unlawful &&
    !preflight.missing &&
    (!preflight.requires.cvv || code.length >= SHORTEST_CODE) &&
    hasAgreed

  const { stage } = transfer
  const made =
    stage.at === 'result' && stage.end.kind === 'done' ? stage.end.transaction : undefined
  const credited = made && sent ? creditedOf(made, sent.amount, sent.split) : 0

  const pay = async () => {
    if (!plan || !account) return
    setSent(plan)
    const { amount, feeRate, split } = plan
    await transfer.send(async sending => {
      const { data: latest, isSuccess } = await limits.refetch()
      if (!isSuccess) throw new Error(SPLIT_UNREAD)
      // Another deposit may have used the instant limit up since.
      if (depositSplit(amount, feeRate, latest).held !== split.held) throw new Error(SPLIT_CHANGED)
      const { order, item } = await makeDepositOrder(amount, account, split.charged)
      const result = await runOrder(
        {
          order,
          item,
          account,
          billingAddressId: preflight.billingAddress?.player_address_id,
          location: preflight.location,
          cvv: preflight.requires.cvv ? code : undefined,
        },
        sending,
      )
      if (result.kind === 'done' || result.kind === 'redirect') setCode('')
      if (result.kind === 'done') onDeposited?.(amount)
      return result
    })
  }

  return {
    shortfall,
    wanted,
    /** What the whole form stands on is still being read. */
    isPending:
      !known.isFetched ||
      !limits.isFetched ||
      preflight.isPending ||
      restraints.isAwaited ||
      left === 'awaited',
    /** Whether payments that were left at a provider's page are known. */
    knowsLeft: left === 'here',
    accounts,
    unreadAccounts: known.data ? undefined : known,
    account,
    pickAccount: (accountId: string) => {
      setPickedId(accountId)
      newAccount.forget()
    },
    awaitNewAccount: newAccount.await,
    hindrance: restraints.hindrance,
    unlawful,
    preflight,
    limit,
    limits,
    typed,
    setTyped: (text: string) => setTyped(amountText(text)),
    code,
    setCode: (text: string) => setCode(text.replace(/\D/g, '').slice(0, LONGEST_CODE)),
    hasAgreed,
    setHasAgreed,
    chooser,
    setChooser,
    plan,
    canPay,
    pay,
    sent,
    /** How much of the deposit that went through can be traded with. */
    credited,
    transfer,
  }
}

/** What the player still lacks: an order that fills, or a payment that arrives, changes the cash meanwhile. */
function useShortfall(atFirst: number): number {
  const { data: balance } = useBalance()
  const [before, setBefore] = useState(balance)
  if (!before && balance) setBefore(balance)
  if (atFirst === 0 || !before || !balance) return atFirst
  const gained = readNumber(balance.balance) - readNumber(before.balance)
  return Math.max(0, toCents(atFirst - gained))
}
