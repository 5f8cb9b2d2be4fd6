import { useAccounts } from '@quorvex/wallet/core'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { type SubmitWords, useSubmit } from '../useSubmit'
import { VerifyACHForm } from './VerifyACHForm'

type VerifyBankProps = ViewProps<'verify-ach'> & SubmitWords & { noMatch?: string }

export function VerifyBank({
  account,
  goHome,
  fallback = 'Could not verify that account',
  noMatch = "Those amounts don't match. Check your statement and try again.",
}: VerifyBankProps) {
  const { verifyACH } = useAccounts()
  const { loading, error, submit } = useSubmit({
    write: async (deposits: Parameters<typeof verifyACH>) => {
      const { status } = await verifyACH(...deposits)
      if (status !== 'success') throw new Error(noMatch)
    },
    changes: 'paymentMethod',
    itemOf: ([accountId]) => accountId,
    success: 'Account verified',
    fallback,
  })
  return (
    <ViewPage>
      <VerifyACHForm
        accountId={account.account_id}
        lastVerifyAttempt={account.last_verify_attempt}
        onSubmit={(...deposits) => submit(deposits, { onSuccess: goHome })}
        loading={loading}
        error={error}
      />
    </ViewPage>
  )
}
