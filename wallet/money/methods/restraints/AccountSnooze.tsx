/*
 * Lets a player pause one payment method for a number of days picked from a fixed list. The outer
 * component owns the request: it passes the submit function, the loading state and the error text
 * to the form. The form keeps just the chosen days, builds the record from them and hands it back
 * up. After a successful write the view's `onDone` runs; after a failure the form stays and shows
 * the error.
 */
import { type AccountSnooze as AccountSnoozeRecord, serviceTime, WalletApi } from '@quorvex/api'
import { addDays } from '@quorvex/frame/dates'
import { formatDate, Text } from '@quorvex/ui'
import { useState } from 'react'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { type SubmitTexts, useSubmit } from '../useSubmit'
import { Options, RestraintForm } from './RestraintForm'

export function AccountSnooze({
  account,
  onDone,
  success = 'Account paused',
  fallback = 'Could not pause that account',
}: ViewProps<'account-snooze'> & SubmitTexts) {
  const { loading, error, submit } = useSubmit({
    write: WalletApi.createAccountSnooze,
    changes: 'paymentLimit',
    itemOf: ({ account_id }) => account_id,
    success,
    fallback,
  })
  return (
    <ViewPage>
      <AccountSnoozeForm
        accountId={account.account_id}
        onSubmit={snooze => submit(snooze, { onSuccess: onDone })}
        loading={loading}
        error={error}
      />
    </ViewPage>
  )
}

/**
 * Pairs of label and value, as Options takes them: 1 becomes ['1 day', 1] and 7 becomes ['7 days',
 * 7]. Without `as const` each pair would widen to an array of strings and numbers, which Options
 * doesn't accept.
 */
const DURATIONS = [1, 7, 14, 30].map(
  days => [`${days} ${days === 1 ? 'day' : 'days'}`, days] as const,
)

type AccountSnoozeFormProps = {
  accountId: string
  onSubmit: (snooze: AccountSnoozeRecord) => void
  loading: boolean
  error?: string
}

/** Pauses a payment method for some days. */
export function AccountSnoozeForm({ accountId, onSubmit, loading, error }: AccountSnoozeFormProps) {
  // Undefined until a chip is pressed, which keeps the form incomplete and the end date hidden.
  const [days, setDays] = useState<number>()
  const submit = () => {
    // Narrows `days` to a number for the record below.
    if (!days) return
    onSubmit({
      account_snooze_id: '',
      account_id: accountId,
      snooze_days: days,
      status: 'active',
      create_datetime: '',
      end_datetime: '',
      last_update_datetime: '',
    })
  }
  return (
    <RestraintForm
      title="Snooze Account"
      text="Temporarily disable deposits and withdrawals on this account."
      consent="I understand I will not be able to use this account during the snooze period."
      action="Snooze Account"
      busyAction="Snoozing..."
      isComplete={days !== undefined}
      onSubmit={submit}
      loading={loading}
      error={error}
    >
      <Options label="Duration" options={DURATIONS} value={days} onChange={setDays} />
      {days && (
        <Text color="textSecondary">
          {`Account will be re-enabled on ${formatDate(addDays(serviceTime(), days), 'dateYear')}`}
        </Text>
      )}
    </RestraintForm>
  )
}
