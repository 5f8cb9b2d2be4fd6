import { WalletApi } from '@quorvex/api'
import { useAccounts } from '@quorvex/wallet/core'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { useSubmit } from '../useSubmit'
import { VerifyACHForm } from './VerifyACHForm'

export function VerifyBank({ account, goHome }: ViewProps<'verify-ach'>) {
  const { verifyACH } = useAccounts()
  const { loading, error, submit } = useSubmit()
  const verify = (accountId: string, amount1: number, amount2: number) =>
    submit<unknown>({
      write: async () => {
        const { status } = await verifyACH(accountId, amount1, amount2)
        if (status !== 'success') throw new Error(NO_MATCH)
      },
      lookUp: async () =>
        (await WalletApi.getAccountById(accountId)).account.status === 'active' || undefined,
      success: 'Account verified',
      fallback: 'Could not verify that account',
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

const NO_MATCH = "Those amounts don't match. Check your statement and try again."
