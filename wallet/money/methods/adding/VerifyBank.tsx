/*
 * Connects the form for the small deposits to the request that verifies the account. The form's
 * three arguments travel as one tuple, and onDone is passed as the success callback. Callers can
 * replace the texts for a failed request and for amounts that don't match.
 */
import { WalletApi } from '@quorvex/api'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { type SubmitTexts, useSubmit } from '../useSubmit'
import { VerifyACHForm } from './VerifyACHForm'

type VerifyBankProps = ViewProps<'verify-ach'> & SubmitTexts & { noMatch?: string }

export function VerifyBank({
  account,
  onDone,
  fallback = 'Could not verify that account',
  noMatch = "Those amounts don't match. Check your statement and try again.",
}: VerifyBankProps) {
  const { loading, error, submit } = useSubmit({
    write: async (deposits: Parameters<typeof WalletApi.verifyACHAccount>) => {
      const { status } = await WalletApi.verifyACHAccount(...deposits)
      // The request can succeed while the verification doesn't. Throwing turns that into a
      // failure, so the account isn't reported as verified.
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
        onSubmit={(...deposits) => submit(deposits, { onSuccess: onDone })}
        loading={loading}
        error={error}
      />
    </ViewPage>
  )
}
