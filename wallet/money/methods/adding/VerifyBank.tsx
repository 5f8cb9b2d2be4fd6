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
  const { loading, error, submit } = useSubmit()
  const verify = (accountId: string, amount1: number, amount2: number) =>
    submit<unknown>({
      write: async () => {
        const { status } = await verifyACH(accountId, amount1, amount2)
        if (status !== 'success') throw new Error(noMatch)
      },
      success: 'Account verified',
      fallback,
      onDone: goHome,
    })
  return (
    <ViewPage>
      <VerifyACHForm
        accountId={account.account_id}
        lastVerifyAttempt={account.last_verify_attempt}
        onSubmit={verify}
        loading={loading}
        error={error}
      />
    </ViewPage>
  )
}
