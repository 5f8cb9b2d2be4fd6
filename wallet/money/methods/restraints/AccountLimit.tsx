/*
 * Lets the player choose an amount and a period, and saves them as a spending limit for one
 * account. `AccountLimitForm` holds the choices and builds the record, while `AccountLimit` sends
 * it and calls `onDone` only after it has been saved.
 */
import { type AccountLimit as AccountLimitRecord, WalletApi } from '@quorvex/api'
import { useState } from 'react'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { type SubmitTexts, useSubmit } from '../useSubmit'
import { Options, RestraintForm } from './RestraintForm'

export function AccountLimit({
  account,
  onDone,
  fallback = 'Could not set that limit',
}: ViewProps<'account-limit'> & SubmitTexts) {
  const { loading, error, submit } = useSubmit({
    write: WalletApi.createAccountLimit,
    changes: 'paymentLimit',
    itemOf: ({ account_id }) => account_id,
    success: 'Spending limit set',
    fallback,
  })
  return (
    <ViewPage>
      <AccountLimitForm
        accountId={account.account_id}
        onSubmit={limit => submit(limit, { onSuccess: onDone })}
        loading={loading}
        error={error}
      />
    </ViewPage>
  )
}

/**
 * Pairs of label and value, such as "$50" and 50. The value is what the record gets.
 */
const AMOUNTS = [50, 100, 250, 500, 1000].map(amount => [`$${amount}`, amount] as const)
/**
 * The values are days, so "Monthly" means 30 days and not a calendar month.
 */
const PERIODS = [
  ['Daily', 1],
  ['Weekly', 7],
  ['Monthly', 30],
] as const

type AccountLimitFormProps = {
  accountId: string
  onSubmit: (limit: AccountLimitRecord) => void
  loading: boolean
  error?: string
}

/** Limits how much can be spent with a payment method per day, week or month. */
export function AccountLimitForm({ accountId, onSubmit, loading, error }: AccountLimitFormProps) {
  // Both choices start out undefined, so nothing is preselected and the form is incomplete until
  // the player has picked each of them.
  const [amount, setAmount] = useState<number>()
  const [days, setDays] = useState<number>()
  const submit = () => {
    // The same condition as `isComplete`. It also tells TypeScript that both values are numbers
    // below.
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
      <Options label="Amount" options={AMOUNTS} value={amount} onChange={setAmount} />
      <Options label="Frequency" options={PERIODS} value={days} onChange={setDays} />
    </RestraintForm>
  )
}
