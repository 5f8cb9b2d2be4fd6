import { type AccountLimit as AccountLimitRecord, WalletApi } from '@quorvex/api'
import { hasPassed, localDate, useNow } from '@quorvex/frame/dates'
import { Spinner, Text } from '@quorvex/ui'
import { formatCurrency, useAccounts } from '@quorvex/wallet/core'
import { useState } from 'react'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { useSubmit } from '../useSubmit'
import { useSpendingLimit } from './queries'
import { Options, RestraintForm } from './RestraintForm'
import { heldUntil, willHoldUntil } from './spendingLimit'

export function AccountLimit({ account, goHome }: ViewProps<'account-limit'>) {
  const { createAccountLimit } = useAccounts()
  const { loading, error, submit } = useSubmit()
  const running = useSpendingLimit(account.account_id)
  const set = (limit: AccountLimitRecord) =>
    submit({
      write: () => createAccountLimit(limit),
      lookUp: async () => {
        const { account_limit } = await WalletApi.getAccountLimit(account.account_id)
        const isIt =
          Number(account_limit?.limit_amount) === limit.limit_amount &&
          account_limit?.limit_days === limit.limit_days
        return isIt ? account_limit : undefined
      },
      success: 'Spending limit set',
      fallback: 'Could not set that limit',
      onDone: goHome,
    })
  if (running.isPending) return <Spinner style={{ padding: 48 }} />
  return (
    <ViewPage>
      <AccountLimitForm
        running={running.data ?? undefined}
        accountId={account.account_id}
        onSubmit={set}
        loading={loading}
        error={error}
      />
    </ViewPage>
  )
}

const AMOUNTS = [50, 100, 250, 500, 1000].map(amount => [`$${amount}`, amount] as const)
const PERIODS = [
  ['Daily', 1],
  ['Weekly', 7],
  ['Monthly', 30],
] as const

type AccountLimitFormProps = {
  accountId: string
  /** The limit that there is already. */
  running?: AccountLimitRecord
  onSubmit: (limit: AccountLimitRecord) => void
  loading: boolean
  error?: string
}

/** The most that may be spent with one payment method a day, a week or a month. */
export function AccountLimitForm({
  accountId,
  running,
  onSubmit,
  loading,
  error,
}: AccountLimitFormProps) {
  const [amount, setAmount] = useState<number>()
  const [days, setDays] = useState<number>()
  const heldTo = running && heldUntil(running)
  const now = useNow(heldTo)
  const held = heldTo !== undefined && !hasPassed(heldTo, now) ? running : undefined
  const submit = () => {
    if (!amount || !days) return
    onSubmit({
      account_limit_id: '',
      account_id: accountId,
      limit_amount: amount,
      limit_days: days,
      status: 'active',
      current_amount: 0,
      create_datetime: '',
      reset_datetime: '',
      last_update_datetime: '',
    })
  }
  return (
    <RestraintForm
      title="Set Spending Limit"
      consent="I understand this limit cannot be increased for the duration of the period."
      action="Set Limit"
      busyAction="Setting..."
      isComplete={Boolean(amount && days)}
      onSubmit={submit}
      loading={loading}
      error={error}
    >
      {held && (
        <Text color="textSecondary">
          {`Your limit of ${formatCurrency(Number(held.limit_amount))} holds until ${localDate(heldTo, 'weekdayDayTime')}. Until then it can only be lowered.`}
        </Text>
      )}
      <Options
        label="Amount"
        options={AMOUNTS}
        value={amount}
        onChange={setAmount}
        isOpen={option => !held || option <= Number(held.limit_amount)}
      />
      <Options
        label="Frequency"
        options={PERIODS}
        value={days}
        onChange={setDays}
        isOpen={option => !held || option >= held.limit_days}
      />
      {days && (
        <Text color="textSecondary">
          {`It can’t be raised or removed before ${localDate(willHoldUntil(days, running, now), 'weekdayDayTime')}.`}
        </Text>
      )}
    </RestraintForm>
  )
}
