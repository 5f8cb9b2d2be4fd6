/*
 * Takes the two small deposit amounts and passes them on as numbers, at most one attempt per ten
 * minutes. The lock is worked out from a clock kept in state and from two times: the last attempt
 * known to the service and the last one made in this form. While it lasts, a timer moves the clock
 * so that the form unlocks by itself.
 */
import { callAtInterval, Field, HStack, Text, VStack } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import { SubmitForm } from '../../SubmitForm'
import { ViewHeading } from '../../ViewHeading'
import { parseSmallDeposit, verifyLockMs } from './bankRecords'

type VerifyACHFormProps = {
  accountId: string
  /** When the player last tried to verify the account, according to the service. */
  lastVerifyAttempt?: string
  onSubmit: (accountId: string, amount1: number, amount2: number) => void
  loading: boolean
  error?: string
}

/** Verifies a bank account: the player types in the two small amounts that were deposited there. */
export function VerifyACHForm({
  accountId,
  lastVerifyAttempt = '',
  onSubmit,
  loading,
  error,
}: VerifyACHFormProps) {
  const [amounts, setAmounts] = useState<[string, string]>(['', ''])
  const [problem, setProblem] = useState<string>()
  // The attempt is remembered here as well, so the lock starts at once and doesn't wait for the
  // service's time to be updated.
  const [ownAttempt, setOwnAttempt] = useState<number>()
  const [now, setNow] = useState(Date.now)
  // verifyLockMs counts the later of the two attempts. One that is undefined, or NaN because its
  // text is no date, counts as none.
  const isLocked = verifyLockMs(now, ownAttempt, Date.parse(lastVerifyAttempt)) > 0
  useEffect(() => {
    // Ticks once a second, only while locked. The returned value is the effect's cleanup, which
    // ends the ticking on unlocking or unmounting.
    if (isLocked) return callAtInterval(1_000, () => setNow(Date.now()))
  }, [isLocked])

  const submit = () => {
    // An amount that isn't positive comes back as undefined, so "0" is refused just like an empty
    // field.
    const [first, second] = amounts.map(parseSmallDeposit)
    if (!first) return setProblem('Enter the first micro-deposit amount')
    if (!second) return setProblem('Enter the second micro-deposit amount')
    // A problem found here hides the parent's error, so it has to be cleared for the outcome of
    // this attempt to show.
    setProblem(undefined)
    setNow(Date.now())
    // This happens before the answer is known, so a failed attempt locks the form too.
    setOwnAttempt(Date.now())
    onSubmit(accountId, first, second)
  }
  const [first, second] = amounts
  return (
    <SubmitForm
      error={problem || error}
      action="Verify"
      busyAction="Verifying..."
      loading={loading}
      disabled={isLocked}
      onSubmit={submit}
    >
      <VStack gap="sm">
        <ViewHeading title="Verify Bank Account" />
        <Text color="textSecondary">
          Enter the two small amounts deposited in your bank account.
        </Text>
        {isLocked && (
          <Text color="warning">Please wait 10 minutes between verification attempts.</Text>
        )}
      </VStack>
      <HStack align="flex-start">
        <Field
          label="Amount 1"
          placeholder="0.00"
          keyboardType="decimal-pad"
          value={first}
          onChangeText={text => setAmounts([text, second])}
          style={{ flex: 1 }}
        />
        <Field
          label="Amount 2"
          placeholder="0.00"
          keyboardType="decimal-pad"
          value={second}
          onChangeText={text => setAmounts([first, text])}
          style={{ flex: 1 }}
        />
      </HStack>
    </SubmitForm>
  )
}
